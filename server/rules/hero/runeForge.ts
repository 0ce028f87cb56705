import type { Affix, Player, Rune } from "../../state";
import { mustRow, rowsOf } from "../../tables";
import { grant } from "../economy/rewards";
import type { Feature, Transaction } from "../Feature";
import { Code, demand } from "../Refusal";
import { wornOf } from "../records";
import { sumOf } from "./power";
import { demandRune, runeRecord } from "./runes";

const FRAGMENT = 1;
/** From the row of a fragment to that of its complete rune. */
const COMPLETE_ID_OFFSET = 100;

const rowOfRune = ({ base_id }: { base_id: number }) => mustRow("base_rune", base_id);

/** Takes the runes out of the bag; a worn one refuses the request with `wornCode`. */
function consume(player: Player, runes: readonly Rune[], wornCode: number): void {
  demand(wornOf(runes, player.slotRunes).length === 0, wornCode);
  const used = new Set(runes);
  player.runes = player.runes.filter((rune) => !used.has(rune));
}

/** Values add up, and the quality is the mean rounded down, just as the client's preview has it. */
function mergeAffixes(affixes: readonly Affix[]): Affix[] {
  const values = sumOf([affixes.map(({ id, val }) => [id, val])]);
  return [...values]
    .sort(([a], [b]) => a - b)
    .map(([id, val]) => {
      const qualities = affixes.filter((affix) => affix.id === id).map(({ quality }) => quality);
      return { id, val, quality: Math.floor(qualities.reduce((sum, quality) => sum + quality) / qualities.length) };
    });
}

/** The weaker fragment decides quality and bloodline, the higher one the level. */
function forge({ player, random }: Transaction, first: Rune, second: Rune): Rune {
  const { base_id, quality } = second.quality < first.quality ? second : first;
  const lv = Math.max(first.lv, second.lv);
  const specials = rowsOf("base_magic_attr").filter((row) => row.rune_special_id);
  return {
    id: player.nextId++,
    base_id: base_id + COMPLETE_ID_OFFSET,
    lv,
    quality,
    attrs: [...sumOf([first.attrs, second.attrs])],
    rare: mergeAffixes([...first.rare, ...second.rare]),
    special: random.draw(specials, 1).map(({ id }) => ({ id, val: lv, quality })),
    materials: [first, second].map(({ base_id, lv, quality }) => ({ base_id, lv, quality })),
  };
}

/** A complete rune yields what its materials would. */
function breakReward(rune: Rune) {
  const fragments = rowOfRune(rune).rune_form === FRAGMENT ? [rune] : rune.materials;
  return fragments.flatMap((fragment) => rowOfRune(fragment).break_reward);
}

/** Two fragments become a rune, and runes become essence. */
export const runeForge: Feature = {
  requests: {
    rune_compose(tx, { rune_id_1, rune_id_2 }) {
      const { player } = tx;
      const [first, second] = [rune_id_1, rune_id_2].map((id) => demandRune(player, id));
      consume(player, [first, second], Code.WornRuneInForge);
      const rows = [first, second].map(rowOfRune);
      const fit = rows.every(({ rune_form, type }) => rune_form === FRAGMENT && type === rows[0].type);
      demand(fit && first !== second, Code.FragmentsDoNotMatch);
      const rune = forge(tx, first, second);
      player.runes = [...player.runes, rune];
      return { ret: 1, list: [runeRecord(rune)] };
    },

    rune_decompose(tx, { rune_ids = [] }) {
      const runes = rune_ids.map((id) => demandRune(tx.player, id));
      demand(runes.length > 0 && new Set(runes).size === runes.length, Code.NoSuchRune);
      consume(tx.player, runes, Code.WornRuneDecomposed);
      return { reward_list: grant(tx, [...sumOf(runes.map(breakReward))]) };
    },
  },
};
