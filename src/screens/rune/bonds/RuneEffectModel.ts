/*
 * Gathers the bonds of each bloodline with the total level of the worn runes behind them. A
 * refresh loads the tables and texts together, then replaces all groups at once, so a failed load
 * leaves the old ones standing.
 */
import { ModelBase } from "#framework";
import { loadSpecialTexts } from "../shared/loadSpecialTexts";
import { ownedRunes, player, readRowsById, readTable } from "../shared/runeState";

/**
 * Also the order of the groups, which the view matches to its labels by index.
 */
const RUNE_BOND_TYPES = [1, 2, 3];

/** One bloodline. */
export interface BondGroup {
  type: number;
  /** The levels of its worn runes together. */
  totalLevel: number;
  rows: { id: number; text: string; active: boolean }[];
}

/** The bonds of the three bloodlines. Which of them are active is the server's word alone. */
export class RuneEffectModel extends ModelBase {
  bondGroups: BondGroup[] = [];

  async refreshBondList(): Promise<void> {
    const [bonds, runeRows, describe] = await Promise.all([
      readTable("base_rune_bond"),
      readRowsById("base_rune"),
      loadSpecialTexts(),
    ]);
    const worn = ownedRunes(runeRows).filter((rune) => rune.isEquipped);
    this.bondGroups = RUNE_BOND_TYPES.map((type) => {
      // Worn runes of levels 3 and 5 give 8. A negative level, or a rune without a table row, adds
      // nothing.
      const totalLevel = worn.reduce((sum, { cfg, lv }) => sum + (cfg?.bond_type === type ? Math.max(0, lv) : 0), 0);
      const rows = bonds
        .filter((bond) => bond.type === type)
        .map(({ id, desc, special_base_ids }) => {
          // The last positive id counts: [12, 15, 0] gives 15, and a list without one gives 0.
          const attrId = special_base_ids.findLast((attrId) => attrId > 0) ?? 0;
          // With nothing worn the text is that of level 1, not 0. If there is no text, the
          // placeholders in the bond's own description become dashes.
          const text = describe(attrId, Math.max(1, totalLevel), desc) ?? desc.replaceAll("%s", "--");
          return { id, text, active: player().runeBondIds.includes(id) };
        });
      return { type, totalLevel, rows };
    });
  }
}
