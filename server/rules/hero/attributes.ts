/*
 * Adds up the hero's attributes from his base row, his levels and what he wears or has learnt,
 * then derives his power and the unit that enters battle. The totals are computed afresh from the
 * player at each call, so nothing here has to be kept up to date. A new source of attributes
 * belongs in the one sum, before the percentages are applied.
 */
import type { AttributePair } from "#data/rows";
import { numberToLong, type t_attr, type t_scene_obj } from "#protocol";
import { BattleAttributeId, RATIO_SCALE } from "../../ids";
import type { Player } from "../../state";
import { mustRow } from "../../tables";
import { type Feature, projection, whole } from "../Feature";
import { attrRecords, pairsOf } from "../records";
import { suitAttributes } from "./appearances";
import { equipAttributes, wornRecords } from "./equipment";
import { gemAttributes, gemSkills } from "./gems";
import { powerOf, sumOf } from "./power";
import { relicAttributes } from "./relics";
import { runeAttributes } from "./runes";
import { talentAttributes } from "./talents";
import { wingAttributes } from "./wings";

const { Attack, AttackPercent, MaxHp, MaxHpPercent } = BattleAttributeId;

/** The hero's attribute totals from all sources. */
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
  // Must follow the complete sum, because the percentage raises the flat amounts of every source
  // and may itself come from several.
  raise(sum, Attack, AttackPercent);
  raise(sum, MaxHp, MaxHpPercent);
  // Ascending by attribute id, so the order does not depend on which source came first.
  return [...sum].sort(([a], [b]) => a - b);
}

function raise(sum: Map<number, number>, id: number, ratio: number): void {
  // With a ratio of a tenth of RATIO_SCALE, 1005 becomes 1105.5 and is floored to 1105. A missing
  // ratio leaves a whole amount as it is, and a missing attribute is entered as 0.
  sum.set(id, Math.floor(((sum.get(id) ?? 0) * (RATIO_SCALE + (sum.get(ratio) ?? 0))) / RATIO_SCALE));
}

export const heroPower = (player: Player): number => powerOf(new Map(attributesOf(player)));

/** Attack and life already include their percentages, so the battle has no use for those. */
export const battleAttributes = (attributes: readonly AttributePair[]): t_attr[] =>
  attrRecords(attributes.filter(([id]) => id !== AttackPercent && id !== MaxHpPercent));

/**
 * Gem skills are worked out from the sockets at each call and are not stored in player.skills, so
 * taking gems off needs no clean-up there.
 */
export const skillsOf = (player: Player): number[] => [...player.skills, ...gemSkills(player)];

export const battleUnit = (player: Player): t_scene_obj => ({
  id: numberToLong(player.id),
  name: player.name,
  base_hero_id: player.hero,
  lv: player.lv,
  attr_list: battleAttributes(attributesOf(player)),
  skill_list: skillsOf(player),
});

/** Who the hero is and how strong. */
export const hero: Feature = {
  requests: {
    // Unlike the battle unit, this list keeps the percentage entries beside the totals they have
    // already raised.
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
  projections: {
    player_attr_update: whole("player_info", (player) => ({ attr_list: attrRecords(attributesOf(player)) })),
    player_fight_update: projection("player_info", heroPower, (_before, now) => [{ fight: numberToLong(now) }]),
  },
};
