/*
 * Takes out of a loaded player what the current tables no longer hold. The helpers `exists` and
 * `existing` both end in `check`, which passes its verdict on and notes a missing row on the way.
 * Equips and runes are settled first, because `worn` and `slotRunes` may refer only to pieces that
 * are left.
 */
import type { TableName } from "#data/rows";
import { isReward } from "../rules/economy/rewards";
import { pairsOf } from "../rules/records";
import type { Amounts, Player } from "../state";
import { rowOf, rowsOf } from "../tables";

const where = (amounts: Amounts, keep: (key: number, value: number) => boolean): Amounts =>
  Object.fromEntries(pairsOf(amounts).filter(([key, value]) => keep(key, value)));

/** The player without whatever refers to a table row that has been removed since the save, and a list of those rows. */
export function dropRemovedRows(saved: Player): { player: Player; removedRows: string[] } {
  // A set, because two equips with the same `base_id` would otherwise name one missing row twice.
  const removed = new Set<string>();
  const check = (isThere: boolean, row: string): boolean => {
    if (!isThere) removed.add(row);
    return isThere;
  };
  const exists = (table: TableName, id: number) => check(rowOf(table, id) !== undefined, `${table} ${id}`);
  const existing = <Entry extends { base_id: number }>(table: TableName, list: readonly Entry[]) =>
    list.filter(({ base_id }) => exists(table, base_id));

  // The quality is looked up only for pieces whose base row exists, so a piece that lacks both
  // adds just the base row.
  const equips = existing("base_equip", saved.equips).filter(({ quality }) => exists("base_equip_quality", quality));
  // A rune outlives the loss of its rare entries or materials; it goes only when its own row is
  // gone.
  const runes = existing("base_rune", saved.runes).map((rune) => ({
    ...rune,
    rare: rune.rare.filter(({ id }) => exists("base_rune_rare_entry", id)),
    materials: existing("base_rune", rune.materials),
  }));
  const wings = pairsOf(saved.wings).flatMap(([type, lv]) => {
    // A wing falls back to the highest level still in the table: with rows up to 3, a saved 5 is
    // reported and becomes 3. Without a row at or below the saved level the type is dropped.
    // `findLast` relies on levels rising within a type.
    const highest = rowsOf("base_wing").findLast((row) => row.type === type && row.lv <= lv);
    check(highest?.lv === lv, `base_wing of type ${type}, level ${lv}`);
    return highest ? [[type, highest.lv]] : [];
  });

  // Single values can't be dropped, so they fall back: the hero to the first row, the arena to
  // area 1 without robots, the ad box to row 0, which is not looked up.
  const player: Player = {
    ...saved,
    hero: exists("base_hero", saved.hero) ? saved.hero : rowsOf("base_hero")[0].id,
    items: existing("base_item", saved.items),
    equips,
    worn: where(saved.worn, (_position, id) => equips.some((piece) => piece.id === id)),
    gems: where(saved.gems, (id) => exists("base_gem", id)),
    inlaid: where(saved.inlaid, (socket, id) => exists("base_gem_inlay_pos", socket) && exists("base_gem", id)),
    relics: existing("base_relics", saved.relics),
    runes,
    slotRunes: where(
      saved.slotRunes,
      (slot, id) => exists("base_rune_slot", slot) && runes.some((rune) => rune.id === id),
    ),
    appearances: existing("base_equip_appearance", saved.appearances),
    wornAppearances: saved.wornAppearances.filter((id) => exists("base_equip_appearance", id)),
    suits: saved.suits.filter((id) => exists("base_equip_appearance_suit", id)),
    wings: Object.fromEntries(wings),
    talents: where(saved.talents, (id) => exists("base_talent", id)),
    skills: saved.skills.filter((id) => exists("base_skill", id)),
    adBox: saved.adBox.row === 0 || exists("base_ad_box_reward", saved.adBox.row) ? saved.adBox : { row: 0, until: 0 },
    battle: saved.battle && {
      ...saved.battle,
      monsters: saved.battle.monsters.filter((id) => exists("base_monster", id)),
    },
    dungeons: where(saved.dungeons, (_type, id) => exists("base_dungeon", id)),
    survivors: existing("base_monster", saved.survivors),
    arena: exists("base_arena_area", saved.arena.area) ? saved.arena : { ...saved.arena, area: 1, robots: [] },
    mails: saved.mails.map((mail) => ({
      ...mail,
      reward: mail.reward.filter(([id]) => check(isReward(id), `reward ${id}`)),
    })),
  };
  return { player, removedRows: [...removed] };
}
