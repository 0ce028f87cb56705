import type { AttributeLine } from "#data";
import { ModelBase } from "#framework";
import type { t_rune_attr } from "#protocol";
import { loadSpecialTexts } from "../shared/loadSpecialTexts";
import { RuneAttrTables, readAttrQuality } from "../shared/RuneAttrTables";
import type { RuneItemData } from "../shared/RuneItemData";

/** The popup acts only through these callbacks; one that is left out hides its button. */
export interface RuneDesParam {
  data?: RuneItemData | null;
  /** Default "bag". */
  source?: "bag" | "slot" | "compose";
  /** Default: the slot in which the rune is worn. */
  slotId?: number;
  /** Wins over `onWear`. */
  onSelect?(item: RuneItemData): unknown;
  onWear?(item: RuneItemData, slotId: number): unknown;
  onTakeOff?(slotId: number): unknown;
}

/** A fragment that a complete rune was forged from. */
interface RuneMaterialRow {
  baseId: number;
  lv: number;
  quality: number;
}

/** One rune in rows of three kinds, and what the opener lets the player do with it. */
export class RuneDesModel extends ModelBase {
  baseRows: AttributeLine[] = [];
  rareRows: AttributeLine[] = [];
  specialRows: AttributeLine[] = [];
  private param: RuneDesParam = {};

  get data(): RuneItemData | null {
    return this.param.data ?? null;
  }

  get source() {
    return this.param.source ?? "bag";
  }

  get slotId(): number {
    return this.param.slotId ?? this.data?.slotId ?? 0;
  }

  get materialRows(): RuneMaterialRow[] {
    return (this.data?.rune.compose_material_list ?? [])
      .map(({ base_id = 0, lv = 0, quality }) => ({ baseId: base_id, lv, quality: readAttrQuality(quality) }))
      .filter(({ baseId }) => baseId > 0);
  }

  get canWear(): boolean {
    return this.data?.isEquipped === false && (this.param.onSelect ?? this.param.onWear) !== undefined;
  }

  get canTakeOff(): boolean {
    return this.data?.isEquipped === true && this.slotId !== 0 && this.param.onTakeOff !== undefined;
  }

  async refresh(param: RuneDesParam): Promise<void> {
    this.param = param;
    const [tables, describe] = await Promise.all([RuneAttrTables.load(), loadSpecialTexts()]);
    // Read after the wait, so that the rows are those of the newest parameter whichever refresh ends last.
    const { base_attr_list = [], rare_attr_list = [], special_attr_list = [] } = this.data?.rune ?? {};
    this.baseRows = base_attr_list.map(({ id = 0, val }) => tables.attrRow(id, val));
    this.rareRows = rare_attr_list.map(({ id, val, quality }) => tables.attrRow(tables.attrIdOfRare(id), val, quality));
    this.specialRows = highestOfEach(special_attr_list).flatMap(({ id = 0, val = 0, quality }) => {
      const text = describe(id, val);
      return text ? [tables.textRow(id, text, quality)] : [];
    });
  }

  wear(): void {
    const { data, onSelect, onWear } = this.param;
    if (!data) return;
    if (onSelect) onSelect(data);
    else onWear?.(data, this.slotId);
  }

  takeOff(): void {
    if (this.slotId !== 0) this.param.onTakeOff?.(this.slotId);
  }
}

/** For each attribute the first entry of the highest level, in the order in which the attributes occur. */
function highestOfEach(entries: readonly t_rune_attr[]): t_rune_attr[] {
  const chosen = new Map<number, t_rune_attr>();
  for (const entry of entries) {
    const { id = 0, val = 0 } = entry;
    if (id > 0 && val > (chosen.get(id)?.val ?? 0)) chosen.set(id, entry);
  }
  return [...chosen.values()];
}
