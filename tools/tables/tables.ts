/*
 * Turns the rows of every table into JSON text, keyed by table name. MAKERS pairs each name with
 * the function that makes its rows, and its mapped type lets the compiler reject a missing table
 * or a maker of the wrong row type. tableTexts calls each maker once and hands the rows to toText,
 * which writes them as one object keyed by row. A single bad table throws, and then no texts are
 * returned at all.
 */
import type { TableName, TableRows } from "#data/rows";
import * as activities from "./activities";
import * as arena from "./arena";
import { attributes } from "./attributes";
import * as equipment from "./equipment";
import * as gems from "./gems";
import * as heroes from "./heroes";
import { numericLoops } from "./loops";
import { monsters } from "./monsters";
import * as rules from "./rules";
import { runeSpecialEntries } from "./runeEffects";
import * as runes from "./runes";
import * as skills from "./skills";
import * as stages from "./stages";
import { talents } from "./talents";
import { wings } from "./wings";

/** Who makes the rows of each table. */
const MAKERS: { [Name in TableName]: () => TableRows[Name][] } = {
  base_ad_box_reward: activities.adBoxRewards,
  base_arena_area: arena.arenaAreas,
  base_arena_settle: arena.arenaSettles,
  base_battle_pass: activities.battlePassLevels,
  base_battle_pass_task: activities.battlePassTasks,
  base_class: stages.stages,
  base_const: rules.constants,
  base_drop: stages.drops,
  base_dungeon: stages.dungeons,
  base_equip: equipment.equips,
  base_equip_appearance: equipment.appearances,
  base_equip_appearance_suit: equipment.appearanceSuits,
  base_equip_quality: equipment.equipQualities,
  base_func_open: rules.featureUnlocks,
  base_gem: gems.gems,
  base_gem_inlay_effect: gems.gemInlayEffects,
  base_gem_inlay_pos: gems.gemInlayPositions,
  base_gem_pool: gems.gemPool,
  base_gem_pool_lv: gems.gemPoolLevels,
  base_gem_shop: gems.gemShop,
  base_guide: rules.guideSteps,
  base_hero: heroes.heroes,
  base_hero_lv_up: heroes.heroLevelUps,
  base_hero_sacrifice_up: heroes.heroSacrificeUps,
  base_item: equipment.items,
  base_magic_attr: attributes,
  base_mail: activities.mails,
  base_mine_rank_reward: arena.mineRankRewards,
  base_monster: monsters,
  base_numeric_loop: numericLoops,
  base_privilege: activities.privileges,
  base_relics: equipment.relics,
  base_resource: equipment.resources,
  base_rune: runes.runes,
  base_rune_bond: runes.runeBonds,
  base_rune_rare_entry: runes.runeRareEntries,
  base_rune_slot: runes.runeSlots,
  base_rune_slot_strengthen: runes.runeSlotStrengthens,
  base_rune_special_entry: runeSpecialEntries,
  base_server_error_code: rules.serverErrorCodes,
  base_seven_day_sign: activities.sevenDaySigns,
  base_skill: skills.skills,
  base_skill_buff: skills.skillBuffs,
  base_sys_ad_times: activities.sysAdTimes,
  base_talent: talents,
  base_waves: stages.waves,
  base_welfare: activities.welfares,
  base_wing: wings,
};

const keyOf = (row: object): number => {
  const { id, lv, pool_lv } = row as { id?: number; lv?: number; pool_lv?: number };
  // The order matters, as a row can have several of these fields: wing rows carry both id and lv,
  // and lv repeats between wing types. A key of 0 counts as present.
  return id ?? pool_lv ?? lv ?? Number.NaN;
};

/** One row a line, keys ascending, so that a change of balance reads well in a diff. */
const toText = (table: string, rows: object[]): string => {
  const keys = rows.map(keyOf);
  // Finds the first key that already occurred earlier: in 3, 1, 3 the last has index 2 but indexOf
  // gives 0. A row without a key is caught too, even a single one, since indexOf never finds NaN
  // and gives -1. Without this check, a parser would silently keep only the last of two equal
  // keys.
  const twice = keys.find((key, index) => keys.indexOf(key) !== index);
  if (twice !== undefined) throw new Error(`${table} has two rows with the id ${twice}`);
  // Sorts a copy, which leaves the maker's array in its own order.
  const lines = [...rows]
    .sort((a, b) => keyOf(a) - keyOf(b))
    .map((row) => `${JSON.stringify(String(keyOf(row)))}:${JSON.stringify(row)}`);
  return `{\n${lines.join(",\n")}\n}\n`;
};

/** The text of every table, by name. */
export const tableTexts = (): Map<string, string> =>
  new Map(Object.entries(MAKERS).map(([name, make]) => [name, toText(name, make())]));
