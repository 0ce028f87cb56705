import { PlayerPrefService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { compareGemBagItem, type GemItemData } from "../GemItemData";
import { freeGems, type GemRows, inlaidGems, readGemRows } from "../ownedGems";

/** So many equal gems merge into one of the next level. */
export const MERGE_COUNT = 3;
const NOTHING_TO_MERGE = "没有满足合成条件的宝石";

/** The player's gems and the merge slots. Its checks only decide whether a request is sent. */
export class GemCompositeModel extends ModelBase {
  /** The free stacks, then the inlaid gems. */
  gemDataList: GemItemData[] = [];
  /** One gem for each filled slot, from the first on. */
  selectedGems: GemItemData[] = [];

  private rows: GemRows = {};
  private readonly rowsRead = readGemRows();

  /** The bag without what lies in the slots, as fresh records. */
  get bagDisplayList(): GemItemData[] {
    return this.gemDataList
      .map((entry) => ({ ...entry, num: this.availableOf(entry) }))
      .filter(({ num }) => num > 0)
      .sort(compareGemBagItem);
  }

  /** Reads the bag's gems anew and empties the merge slots. */
  async refreshGemList(): Promise<void> {
    this.rows = await this.rowsRead;
    this.reload();
  }

  selectGem(entry: GemItemData | undefined): void {
    if (!entry || this.selectedGems.length >= MERGE_COUNT) this.showToast("合成槽已满");
    else if (this.availableOf(entry) > 0) this.selectedGems.push(singleOf(entry));
  }

  /** The gems behind it move up. */
  removeSelectedGem(slot: number): void {
    this.selectedGems.splice(slot, 1);
  }

  clearSelectedGems(): void {
    this.selectedGems = [];
  }

  /** Fills the slots with the first kind of which enough are free. */
  oneKeyPut(): boolean {
    this.reload();
    const gem = this.findMergeable(this.gemDataList.filter(({ isEquip }) => !isEquip));
    if (gem) this.selectedGems = Array.from({ length: MERGE_COUNT }, () => singleOf(gem));
    return gem !== undefined;
  }

  /** The slots stay filled until the server's update. */
  composeSelectedGem(): void {
    if (this.selectedGems.length < MERGE_COUNT) return;
    const [{ base_id }] = this.selectedGems;
    if (base_id && this.selectedGems.every((gem) => gem.base_id === base_id)) {
      NetUtil.send(c2s_proto_id.c2s_compose_gem, { base_id });
    } else this.showToast("不可以合成，请确保所有宝石等级和类型相同");
  }

  /** Inlaid gems count here: the server chooses what to merge. */
  oneKeyComposite(): void {
    this.reload();
    if (this.findMergeable(this.gemDataList)) NetUtil.send(c2s_proto_id.c2s_one_click_compose_gem, {});
  }

  private reload(): void {
    const player = Context.requireService(PlayerPrefService).playerModel;
    if (!player) return;
    this.gemDataList = [...freeGems(player, this.rows), ...inlaidGems(player, this.rows)];
    this.clearSelectedGems();
  }

  /** The first entry with enough gems of its kind to merge; toasts when there is none. */
  private findMergeable(entries: GemItemData[]): GemItemData | undefined {
    const found = entries.find(({ base_id }) => countOf(entries, (gem) => gem.base_id === base_id) >= MERGE_COUNT);
    if (!found) this.showToast(NOTHING_TO_MERGE);
    return found;
  }

  private availableOf(entry: GemItemData): number {
    const isSame = (gem: GemItemData) => isSameStack(gem, entry);
    return countOf(this.gemDataList, isSame) - countOf(this.selectedGems, isSame);
  }
}

const singleOf = (entry: GemItemData): GemItemData => ({ ...entry, num: 1, onClickDetail: undefined });

const countOf = (entries: GemItemData[], counts: (gem: GemItemData) => boolean): number =>
  entries.reduce((sum, gem) => (counts(gem) ? sum + (gem.num ?? 0) : sum), 0);

const isSameStack = (a: GemItemData, b: GemItemData): boolean =>
  a.base_id === b.base_id && a.isEquip === b.isEquip && a.pos_type === b.pos_type && a.index === b.index;
