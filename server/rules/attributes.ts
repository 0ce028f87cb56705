/*
 * Adds up the hero's attributes from all their sources and turns the total into his power, his
 * battle unit and the player_info reply. The total is not stored: each use computes it anew
 * through attributesOf, so a change to the player shows at the next call. The list that comes out
 * has attack and life already raised by their shares, but still contains the shares themselves.
 */
import type { AttributePair } from "../../src/data/rows";
import { numberToLong, type t_scene_obj } from "../../src/protocol";
import type { Player } from "../state";
import { mustRow } from "../tables";
import { equipAttributes, wornRecords } from "./equipment";
import { type Feature, view, whole } from "./Feature";
import { gemAttributes, gemSkills } from "./gems";
import { suitAttributes } from "./looks";
import { ATTACK, ATTACK_SHARE, LIFE, LIFE_SHARE, powerOf, sumOf } from "./power";
import { attrRecords, pairsOf } from "./records";
import { relicAttributes } from "./relics";
import { runeAttributes } from "./runes";
import { talentAttributes } from "./talents";
import { wingAttributes } from "./wings";

/** The hero's attributes from everything that he is, has and wears. */
export function attributesOf(player: Player): AttributePair[] {
  const sum = sumOf([
    mustRow("base_hero", player.hero).init_attr,
    pairsOf(player.lvAttrs),
    pairsOf(player.sacrificeAttrs),
    ...equipAttributes(player),
    ...talentAttributes(player),
    ...relicAttributes(player),
    ...wingAttributes(player),
    ...gemAttributes(player),
    ...suitAttributes(player),
    runeAttributes(player),
  ]);
  // The sum has to be complete by now, because a share raises the attack from every source.
  // Raising twice would apply the share twice.
  raise(sum, ATTACK, ATTACK_SHARE);
  raise(sum, LIFE, LIFE_SHARE);
  // Sorting by attribute id makes the order independent of which source named an attribute first.
  return [...sum].sort(([a], [b]) => a - b);
}

/**
 * Shares are ten-thousandths: 800 attack with a share of 2500 gives 800 * 12500 / 10000 = 1000.
 * Fractions are cut off, and a missing value counts as 0.
 */
function raise(sum: Map<number, number>, id: number, share: number): void {
  sum.set(id, Math.floor(((sum.get(id) ?? 0) * (10_000 + (sum.get(share) ?? 0))) / 10_000));
}

export const heroPower = (player: Player): number => powerOf(new Map(attributesOf(player)));

/** The hero as he enters a battle. The shares that his attack and life already hold stay out: clones would add them again. */
export const battleUnit = (player: Player): t_scene_obj => ({
  id: numberToLong(player.id),
  name: player.name,
  base_hero_id: player.hero,
  lv: player.lv,
  attr_list: attrRecords(attributesOf(player).filter(([id]) => id !== ATTACK_SHARE && id !== LIFE_SHARE)),
  skill_list: [...player.skills, ...gemSkills(player)],
});

/** Who the hero is and how strong. */
export const hero: Feature = {
  requests: {
    // Unlike battleUnit, this reply leaves the two shares in the attribute list.
    player_info: ({ player }) => ({
      id: numberToLong(player.id),
      name: player.name,
      lv: player.lv,
      base_hero_id: player.hero,
      attr_list: attrRecords(attributesOf(player)),
      equip_list: wornRecords(player.worn),
      fight: numberToLong(heroPower(player)),
      sacrifice_lv: player.sacrifice_lv,
    }),
  },
  views: {
    player_attr_update: whole("player_info", (player) => ({ attr_list: attrRecords(attributesOf(player)) })),
    player_fight_update: view("player_info", heroPower, (_before, now) => [{ fight: numberToLong(now) }]),
  },
};
