/*
 * Pins the damage formulas with worked numbers: the amounts by mode and kind of hit, the rolls
 * with their order and limits, and the reduction that adverts bring. Hits are built from sparse
 * attribute maps, and an id left out counts as 0. Where chance matters, fixed rolls replace the
 * random numbers.
 */
import { expect, test } from "vitest";
import {
  applyMonsterAdDamageReduction,
  calculateBattleDamage,
  type DamageInput,
  selectMonsterAdDamageReduction,
} from "./BattleDamageCalculator";

type Attrs = Record<number, number>;

/**
 * Neutral defaults: no defence, a factor of 1 and no monster, so a bare hit deals its full attack
 * of 1000.
 */
const actor = (attrs: Attrs, more = {}) => ({ attack: 0, defense: 0, adjustment: 1, monsterType: -1, attrs, ...more });

/**
 * `kind` holds mode and damage kind in one string, such as "pve normal".
 */
function hit(kind: string, attacker: Attrs, target: Attrs, targetMore = {}): DamageInput {
  const [mode, damageKind] = kind.split(" ") as [DamageInput["mode"], DamageInput["kind"]];
  return { mode, kind: damageKind, formulaAttack: 1000, attacker: actor(attacker), target: actor(target, targetMore) };
}

const elite = { defense: 200, monsterType: 2 };

// The first case is 1000 × 1.15 × 1.1 / 200 = 6.325, rounded down to 6; id 12 has no part in it,
// as the target is an elite and not a boss. Against a boss, ids 12 and 19 give 1000 × 1.5 × 2 =
// 3000 in pve, while pvp reads neither.
test.each<[string, Attrs, Attrs, object, number]>([
  ["pve normal", { 16: 2000, 13: 1000, 12: 9000 }, { 34: 500 }, elite, 6],
  ["pve normal", { 16: 2000, 13: 1000, 8: 10000, 9: 5000 }, { 34: 500, 28: 1000 }, elite, 8],
  ["pvp normal", { 16: 2000, 21: 300, 26: 1000 }, { 34: 500, 22: 100 }, { defense: 200 }, 5],
  ["pve normal", { 12: 5000, 19: 10000 }, {}, { monsterType: 1 }, 3000],
  ["pvp normal", { 12: 5000, 19: 10000 }, {}, { monsterType: 1 }, 1000],
  ["pve normal", {}, { 34: 9000 }, {}, 250],
  ["pvp normal", {}, { 22: 10000 }, {}, 1],
  ["pve normal", { 26: 10000 }, { 6: 10000 }, { defense: 2 }, 250],
  ["pvp normal", { 26: 50000 }, { 6: 10000 }, { defense: 4 }, 500],
  ["pve normal", { 8: 10000, 9: 1000 }, { 28: 5000 }, {}, 1000],
  ["pvp normal", { 8: 10000, 9: -5000 }, { 28: 5000 }, {}, 500],
  ["pve skill", { 18: 7500, 8: 10000, 23: 10000, 24: 9000 }, { 29: 2500 }, {}, 1500],
  ["pve skill", { 18: 7500, 30: 10000, 32: 15000 }, { 33: 5000 }, {}, 2000],
  ["pvp skill", { 30: 10000 }, { 33: 5000 }, {}, 500],
  ["pve skill", { 30: 10000, 32: 15000, 16: Number.NaN }, { 31: 10000 }, { defense: Number.NaN }, 1000],
])("%s, %j on %j %j, deals %i", (kind, attacker, target, more, amount) => {
  // No rolls are passed in, yet the results are fixed: each chance here is either at most 0 or the
  // full 10000.
  expect(calculateBattleDamage(hit(kind, attacker, target, more)).amount).toBe(amount);
});

// A roll of 500 fails against a chance of 500 and passes against 501. The bonus roll of 9999 is
// capped at the attacker's 2500, which gives 1000 × 1.25 = 1250.
test.each<[Attrs, string[], object]>([
  [{}, [], { amount: 1000, isCrit: false, isLuckyHit: false }],
  [{ 8: 500, 23: 500 }, ["crit", "lucky"], { isCrit: false, isLuckyHit: false }],
  [{ 8: 501, 23: 501, 24: 2500 }, ["crit", "lucky", "bonus"], { amount: 1250, isCrit: true, isLuckyHit: true }],
])("with %j the rolls are %j, and pass only below the chance", (attacker, order, result) => {
  const drawn: string[] = [];
  // `push` returns the new length, which is at least 1, so the expression goes on to yield
  // `value`.
  const roll = (name: string, value: number) => () => drawn.push(name) && value;
  const random = { critRoll: roll("crit", 500), luckyRoll: roll("lucky", 500), luckyDamageBonus: roll("bonus", 9999) };
  expect(calculateBattleDamage({ ...hit("pve normal", attacker, {}), random })).toMatchObject(result);
  expect(drawn).toEqual(order);
});

// A total equal to a threshold does not exceed it: 1 advert still gives 0, and 2 give 1600.
test("adverts weaken a monster by the last row whose threshold they exceed", () => {
  const table = [1600, 2400, 3600, 4800, 6280].map((reduction, index) => [index + 1, reduction]);
  expect([0, 1, 2, 5, 6].map((total) => selectMonsterAdDamageReduction(total, table))).toEqual([
    0, 0, 1600, 4800, 6280,
  ]);
  // The last matching row in table order wins, even with a smaller reduction. The row that is too
  // short and the one with a negative threshold are skipped.
  expect(selectMonsterAdDamageReduction(10, [table[4], table[0], [2], [-1, 9000]])).toBe(1600);
  // 100 × 0.372 is rounded down to 37. A reduction of 20000 is capped at 10000, and the resulting
  // 0 is raised to 1.
  expect([6280, 20000].map((reduction) => applyMonsterAdDamageReduction(100, reduction))).toEqual([37, 1]);
});
