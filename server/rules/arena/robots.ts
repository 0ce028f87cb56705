import type { AttributePair, Span } from "#data/rows";
import { numberToLong, type t_scene_obj } from "#protocol";
import { ARENA_WINGED_CHANCE, FIRST_ROBOT_ID } from "../../config";
import { BattleAttributeId, RATIO_SCALE } from "../../ids";
import type { Random } from "../../random";
import type { ArenaRobot, HeroSnapshot, Player } from "../../state";
import { rowsOf } from "../../tables";
import { WINGS_POSITION } from "../hero/appearances";
import { attributesOf, battleAttributes, skillsOf } from "../hero/attributes";
import { powerOf } from "../hero/power";
import { robotNames } from "../social/robotNames";

/**
 * Defence is not scaled. Both duellists lose the same amount of it as the clock runs, so a robot with half as much again
 * would beat a hero of almost twice its power.
 */
const SCALED: readonly number[] = [BattleAttributeId.Attack, BattleAttributeId.MaxHp];
const PODIUM = 3;
/** Outfits are sorted by colour, with three cuts of each: this step changes both. */
const OUTFIT_STEP = 5;

export const snapshotOf = (player: Player): HeroSnapshot => ({
  lv: player.lv,
  attrs: attributesOf(player),
  skills: skillsOf(player),
});

/** The strongest first, in even steps between the two ratios. Neighbours never wear the same outfit. */
export function makeRobots(random: Random, count: number, [first, last]: Readonly<Span>): ArenaRobot[] {
  const appearances = rowsOf("base_equip_appearance");
  const wings = appearances.filter(({ position }) => position === WINGS_POSITION);
  const clothes = appearances.filter(({ position, sort }) => position !== WINGS_POSITION && sort > 1);
  const outfits = [...new Set(clothes.map(({ sort }) => sort))];
  const firstOutfit = random.between(0, outfits.length - 1);
  return robotNames(random, count).map((name, index) => {
    const outfit = clothes.filter(({ sort }) => sort === outfits[(firstOutfit + OUTFIT_STEP * index) % outfits.length]);
    const isWinged = index < PODIUM || random.happens(ARENA_WINGED_CHANCE);
    return {
      id: FIRST_ROBOT_ID + index,
      name,
      hero: random.draw(rowsOf("base_hero"), 1)[0].id,
      ratio: Math.round(first + ((last - first) * index) / Math.max(1, count - 1)),
      appearances: [...outfit, ...random.draw(wings, isWinged ? 1 : 0)].map(({ id }) => id),
    };
  });
}

const scaled = ({ attrs }: HeroSnapshot, { ratio }: ArenaRobot): AttributePair[] =>
  attrs.map(([id, value]) => [id, SCALED.includes(id) ? Math.round((value * ratio) / RATIO_SCALE) : value]);

export const robotPower = (model: HeroSnapshot, robot: ArenaRobot): number => powerOf(new Map(scaled(model, robot)));

export const robotUnit = (model: HeroSnapshot, robot: ArenaRobot): t_scene_obj => ({
  id: numberToLong(robot.id),
  name: robot.name,
  base_hero_id: robot.hero,
  lv: model.lv,
  attr_list: battleAttributes(scaled(model, robot)),
  skill_list: [...model.skills],
  equip_appearance_ids: [...robot.appearances],
  equip_base_ids: [],
});
