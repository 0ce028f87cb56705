import type { AttributeLine } from "#data";
import { ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, longToNumber } from "#protocol";
import { RuneAttrTables, readAttrQuality } from "../shared/RuneAttrTables";
import type { RuneItemData } from "../shared/RuneItemData";
import { ownedRunes, readRowsById, unwornOf } from "../shared/runeState";

const PLACES = 2;

interface Affix {
  id?: number;
  val?: unknown;
  quality?: number;
}

/** The two fragments in the forge, and what they would give together. */
export class RuneComposeModel extends ModelBase {
  /** The unworn fragments, the picks among them. */
  fragmentList: RuneItemData[] = [];
  /** In the order of the places. */
  selectedRunes: RuneItemData[] = [];
  private tables: RuneAttrTables | null = null;

  get baseAttrRows(): AttributeLine[] {
    return this.merge(this.selectedRunes.flatMap(({ rune }) => rune.base_attr_list ?? []));
  }

  get rareAttrRows(): AttributeLine[] {
    const entries = this.selectedRunes.flatMap(({ rune }) => rune.rare_attr_list ?? []);
    return this.merge(entries.map((entry) => ({ ...entry, id: this.tables?.attrIdOfRare(entry.id) })));
  }

  async refreshRuneList(): Promise<void> {
    const [rows, tables] = await Promise.all([readRowsById("base_rune"), RuneAttrTables.load()]);
    this.tables = tables;
    this.fragmentList = unwornOf(ownedRunes(rows)).filter((data) => data.isFragment);
    this.selectedRunes = this.selectedRunes.filter((pick) => this.fragmentList.some(({ id }) => id === pick.id));
  }

  isPicked({ id }: RuneItemData): boolean {
    return this.selectedRunes.some((pick) => pick.id === id);
  }

  selectRune(data: RuneItemData): boolean {
    if (!data.isFragment || data.isEquipped || this.isPicked(data)) return false;
    if (this.selectedRunes.length >= PLACES) {
      this.showToast("合成槽已满");
      return false;
    }
    this.selectedRunes.push(data);
    return true;
  }

  /** The pick behind it moves up. */
  removeSelectedRuneAt(index: number): void {
    this.selectedRunes = this.selectedRunes.filter((_, place) => place !== index);
  }

  clearSelectedRunes(): void {
    this.selectedRunes = [];
  }

  /** The picks stay until the server has forged them. */
  composeSelectedRunes(): boolean {
    if (this.selectedRunes.length !== PLACES) {
      this.showToast("请选择两个符文碎片");
      return false;
    }
    const [first, second] = this.selectedRunes;
    NetUtil.send(c2s_proto_id.c2s_rune_compose, { rune_id_1: first.rune.id, rune_id_2: second.rune.id });
    return true;
  }

  /** One row for each attribute, lowest id first: the sum of the values, in the mean quality rounded down. */
  private merge(affixes: readonly Affix[]): AttributeLine[] {
    const { tables } = this;
    if (!tables) return [];
    const attrIds = [...new Set(affixes.flatMap(({ id }) => id || []))].sort((a, b) => a - b);
    return attrIds.map((attrId) => {
      const same = affixes.filter(({ id }) => id === attrId);
      const total = same.reduce((sum, { val }) => sum + longToNumber(val, 0), 0);
      const qualities = same.reduce((sum, { quality }) => sum + readAttrQuality(quality), 0);
      return tables.attrRow(attrId, total, Math.floor(qualities / same.length));
    });
  }
}
