/*
 * Checks the rules of the talent tree by calling the request handlers directly on a transaction
 * built in memory. Talents that a test hands in stand at level 1 and are not paid for, so a test
 * can start in the middle of the tree. Refusals are compared by their code, successes by the reply
 * or by the player's state.
 */
import { expect, test } from "vitest";
import { LoadoutAction, ResourceId, SysAdTimesId } from "../../ids";
import { codeOf, testTransaction } from "../testTransaction";
import { battleUnit } from "./attributes";
import { talents } from "./talents";

const {
  talent_add_point: byPoints,
  ad_talent_add_point: byAdvert,
  talent_reset: reset,
  equip_talent_skill: loadout,
} = talents.requests!;

const withTalents = (ids: number[], points = 0, skills: number[] = []) =>
  testTransaction({
    talents: Object.fromEntries(ids.map((id) => [id, 1])),
    resources: { [ResourceId.TalentPoint]: points },
    skills,
  });

test("a new skill is carried at once, or takes the place of its lower level", () => {
  // Four points for four talents leave an empty resource record rather than a zero, and the talent
  // raised by advert adds one to the total of adverts.
  const tx = withTalents([], 4);
  for (const base_id of [400000, 400001, 400004, 400002]) byPoints!(tx, { base_id });
  byAdvert!(tx, { base_id: 400003 });
  expect(battleUnit(tx.player).skill_list).toEqual([100801, 100203, 100301]);
  expect([tx.player.resources, tx.player.advertTotal]).toEqual([{}, 1]);
});

test.each([
  ["no prerequisite is active", byPoints, 400002, 1705],
  ["it is active", byPoints, 400000, 1705],
  ["points are short", byPoints, 400001, 1702],
  ["it takes an advert", byPoints, 400010, 1705],
  ["it takes points", byAdvert, 400001, 1705],
  ["it is unknown", byPoints, 1, 1705],
])("a talent is refused when %s", (_why, request, base_id, code) => {
  // The player has no points here, yet most cases give 1705: the way to the talent is checked
  // before the price.
  expect(codeOf(() => request!(withTalents([400000, 400009]), { base_id }))).toBe(code);
});

test("a reset gives back the points of the attribute talents only", () => {
  const tx = withTalents([400026], 4);
  // A resettable talent can be raised twice, and both levels are refunded.
  for (const base_id of [400027, 400027, 400029]) byPoints!(tx, { base_id });
  expect(reset!(tx, {})).toEqual({ list: [{ base_id: 400026, lv: 1 }] });
  expect(tx.player.resources).toEqual({ [ResourceId.TalentPoint]: 4 });

  tx.player.adverts = { [SysAdTimesId.TalentAdReset]: 0 };
  expect(codeOf(() => reset!(tx, {}))).toBe(1703);
});

test("a third active skill waits for a place, which is freed by the group of a skill", () => {
  const tx = withTalents([400000, 400001, 400002, 400009], 0, [100801, 100201]);
  byAdvert!(tx, { base_id: 400010 });
  const load = (skill_id: number) => loadout!(tx, { skill_id, type: LoadoutAction.Load });
  expect([codeOf(() => load(100501)), codeOf(() => load(100301))]).toEqual([1705, 1705]);

  // Level 100201 is carried, but naming 100202 removes it, as both are of one group.
  expect(loadout!(tx, { skill_id: 100202, type: LoadoutAction.Unload })).toEqual({ skill_list: [100801] });
  load(100501);
  // Loading a carried skill again replaces it with itself, so the list stays the same.
  expect(load(100501)).toEqual({ skill_list: [100801, 100501] });
});
