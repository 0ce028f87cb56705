/*
 * Keeps the selection of runes to be decomposed, works out its yield and sends the request.
 * Quality switches, the switch for complete runes and single taps all write to one set of ids. The
 * yield and the request read that set through the current list, so an id counts only while its
 * rune is listed. A refresh has to come first, since it supplies both the list and the table rows
 * for the yield.
 */
import { ItemId, type RowsById } from "#data";
import { ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import type { RuneItemData } from "../shared/RuneItemData";
import { ownedRunes, player, readRowsById, unwornOf } from "../shared/runeState";

const RUNE_BREAK_REWARD_ITEM_ID = ItemId.RuneEssence;
const MIN_RUNE_BREAK_QUALITY = 1;
export const MAX_RUNE_BREAK_QUALITY = 7;

/** Which runes are to become essence. A toggle acts at the moment of its tap, not on runes that come later. */
export class RuneBreakModel extends ModelBase {
  /** The runes that are not worn. */
  runeList: RuneItemData[] = [];
  readonly selectedIds = new Set<number>();
  includeCompleteRunes = false;
  private readonly selectedQualities = new Set<number>();
  /**
   * Kept from the last refresh so that the yield can be summed without waiting. While it is empty,
   * each yield is 0.
   */
  private rows: RowsById<"base_rune"> = {};

  get haveBreakResource(): number {
    return player().getItemAmount(RUNE_BREAK_REWARD_ITEM_ID);
  }

  get selectedRewardValue(): number {
    return this.selectedRunes.reduce((sum, data) => sum + this.sumRuneBreakReward(data, RUNE_BREAK_REWARD_ITEM_ID), 0);
  }

  async refreshRuneList(): Promise<void> {
    this.rows = await readRowsById("base_rune");
    this.runeList = unwornOf(ownedRunes(this.rows));
    const listed = new Set(this.runeList.map(({ id }) => id));
    // Drops runes that were decomposed, worn or otherwise left the list. Deleting from a Set while
    // iterating over it is allowed.
    for (const id of this.selectedIds) if (!listed.has(id)) this.selectedIds.delete(id);
  }

  isQualitySelected(quality: number): boolean {
    return this.selectedQualities.has(quality);
  }

  /** Switching off also drops the runes of that quality that were picked by hand. */
  setQualitySelected(quality: number, selected: boolean): void {
    if (quality < MIN_RUNE_BREAK_QUALITY || quality > MAX_RUNE_BREAK_QUALITY) return;
    if (selected) {
      this.selectedQualities.add(quality);
      this.selectQuality(quality);
    } else {
      this.selectedQualities.delete(quality);
      // Complete runes of the quality go too, even when their own switch is off.
      this.deselect((data) => data.quality === quality);
    }
  }

  setIncludeCompleteRunes(selected: boolean): void {
    this.includeCompleteRunes = selected;
    // Works only with qualities that are switched on: with 3 on, complete runes of quality 3 join
    // and those of quality 5 do not. Fragments of quality 3 that were deselected by hand are
    // selected again.
    if (selected) for (const quality of this.selectedQualities) this.selectQuality(quality);
    else this.deselect((data) => data.isComplete && this.isQualitySelected(data.quality));
  }

  toggleRune({ id, isEquipped }: RuneItemData): void {
    // Set.delete returns false for an id that was absent, so one call both removes and tells
    // whether to add.
    if (isEquipped) this.showToast("已穿戴符文不可分解");
    else if (!this.selectedIds.delete(id)) this.selectedIds.add(id);
  }

  /** The selection stays until its runes leave the list. */
  decomposeSelectedRunes(): boolean {
    // The request takes the protocol's own ids, not the numbers in the selection. A rune without
    // such an id is left out.
    const rune_ids = this.selectedRunes.flatMap(({ rune }) => rune.id ?? []);
    if (rune_ids.length === 0) {
      this.showToast("请选择要分解的符文");
      return false;
    }
    NetUtil.send(c2s_proto_id.c2s_rune_decompose, { rune_ids });
    return true;
  }

  /** A complete rune yields what its materials would. */
  sumRuneBreakReward({ rune, isComplete }: RuneItemData, rewardItemId: number): number {
    // Each source adds the count its table row lists for the wanted item. Two materials worth 16
    // and 32 make 48, whatever the complete rune's own row says; a missing row adds nothing.
    const sources = isComplete ? (rune.compose_material_list ?? []) : [rune];
    return sources
      .flatMap(({ base_id = 0 }) => this.rows[base_id]?.break_reward ?? [])
      .reduce((sum, [id, count]) => sum + (id === rewardItemId ? Math.max(0, count) : 0), 0);
  }

  private get selectedRunes(): RuneItemData[] {
    return this.runeList.filter(({ id }) => this.selectedIds.has(id));
  }

  /**
   * A rune that is neither a fragment nor complete is left to single taps.
   */
  private selectQuality(wanted: number): void {
    for (const { id, quality, isFragment, isComplete } of this.runeList) {
      if (quality === wanted && (isFragment || (isComplete && this.includeCompleteRunes))) this.selectedIds.add(id);
    }
  }

  private deselect(matches: (data: RuneItemData) => boolean): void {
    for (const data of this.runeList) if (matches(data)) this.selectedIds.delete(data.id);
  }
}
