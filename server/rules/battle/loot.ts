/*
 * Turns the death of one monster into a list of prizes: experience, chance drops and the one-time
 * reward of a first victory. Taking loot already changes the player, since it counts the deed and
 * marks the monster as beaten, while the prizes are merely returned. A caller that doesn't grant
 * them loses the first-kill reward for good.
 */
import type { MonsterRow } from "#data/rows";
import { BattleAttributeId, ConstId, PosType, RATIO_SCALE, ResourceId } from "../../ids";
import type { Player, Prize } from "../../state";
import { constant, mustRow } from "../../tables";
import { countDeed, Deed } from "../activities/deeds";
import type { Transaction } from "../Feature";
import { attributesOf } from "../hero/attributes";
import { kindFor } from "../hero/equipment";

/**
 * The values of a numeric enum include its member names, so the filter keeps just the numbers.
 */
const POSITIONS = Object.values(PosType).filter((position) => typeof position === "number");

/** Counts the kill of a monster, and rolls what it brings in any battle. The caller grants that. */
export function takeLoot(tx: Transaction, id: number): Prize[] {
  const { player } = tx;
  const monster = mustRow("base_monster", id);
  countDeed(player, Deed.MonsterKilled);
  return [...experienceFor(player, monster), ...dropsOf(tx, monster), ...takeFirstKill(player, id)];
}

/**
 * The bonus is a share of RATIO_SCALE: half of it turns 120 into 180. Fractions are cut off, and
 * an amount of 0 gives no prize.
 */
function experienceFor(player: Player, { exp }: MonsterRow): Prize[] {
  const bonus = new Map(attributesOf(player)).get(BattleAttributeId.ExpPercent) ?? 0;
  const amount = Math.floor((exp * (RATIO_SCALE + bonus)) / RATIO_SCALE);
  return amount > 0 ? [[ResourceId.Experience, amount]] : [];
}

/**
 * Each line of the drop row is rolled on its own, then one roll decides about a single piece of
 * equipment. Its kind follows the player's current stage, not the monster's.
 */
function dropsOf({ player, random }: Transaction, { drop_id }: MonsterRow): Prize[] {
  const { reward = [], equip_chance, quality_weight } = mustRow("base_drop", drop_id);
  const prizes = reward
    .filter(([, , , chance]) => random.happens(chance))
    .map(([id, least, most]): Prize => [id, random.between(least, most)]);
  if (!random.happens(equip_chance)) return prizes;
  const [position] = random.draw(POSITIONS, 1);
  return [...prizes, [kindFor(position, player.stage).id, 1, random.weighted(quality_weight)]];
}

/** Notes the monster as beaten, and gives what the first victory over it brings. */
function takeFirstKill(player: Player, id: number): readonly Prize[] {
  if (player.beaten.includes(id)) return [];
  player.beaten = [...player.beaten, id];
  return new Map(constant<[monster: number, prizes: Prize[]][]>(ConstId.FirstKillRewards)).get(id) ?? [];
}
