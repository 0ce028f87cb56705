/*
 * Checks the rune rules on small handmade tables, without a battle. `resolve` builds the inputs
 * for the resolver cases; the description formatter and the runtime state are called directly. The
 * expected values pin down exact bounds and rounding.
 */
import { expect, test } from "vitest";
import { numberToLong } from "#protocol";
import { formatRuneSpecialDescription } from "./formatRuneSpecialDescription";
import { RuneSpecialRuntimeState } from "./RuneSpecialRuntimeState";
import { resolveRuneSpecialEffects } from "./resolveRuneSpecialEffects";

/**
 * The first has a supported buff type, the second an unsupported one.
 */
const BUFFS = [
  { id: 1, buff_type: 6 },
  { id: 2, buff_type: 2 },
];

function resolve(entry: object | null, ...levels: unknown[]) {
  // Attribute 1 has no rune, so each case also shows that it is skipped silently. Each level
  // becomes its own entry with id 36.
  const attributes = [{ id: 1, val: 99 }, ...levels.map((val) => ({ id: 36, val }))];
  const entries = entry ? [{ id: 2, ...entry }] : null;
  return resolveRuneSpecialEffects(attributes, [{ id: 1 }, { id: 36, rune_special_id: 2 }], entries, BUFFS);
}

test("the highest level counts up to the limit, and grows only what the record holds, in a copy", () => {
  const effect_data = Object.freeze({ type: "buff", id: 1, chance: 77, value: "10" });
  const entry = { limit: 4, effect_data, growth_data: { chance: 1, value: 5, cd: 9 } };
  // Of 3, 5 and 0 the 5 wins and is capped at 4, which makes three growth steps: 77 + 3 = 80 and
  // 10 + 15 = 25. `cd` is not in the record, so it is not added.
  const [effect, ...others] = resolve(entry, 3, numberToLong(5), 0).effects;
  expect(effect).toMatchObject({ level: 5, effectiveLevel: 4, chanceDenominator: 1000, buffConfig: { buffType: 6 } });
  expect([effect!.effectData, others]).toEqual([{ type: "buff", id: 1, chance: 80, value: 25 }, []]);
});

test.each([
  [900, 1000],
  [5000, 10000],
])("a chance of %i grows no further than %i", (chance, most) => {
  const { effects } = resolve({ effect_data: { type: "damage", chance }, growth_data: { chance: 1000 } }, 50);
  expect(effects).toMatchObject([{ chanceDenominator: most, effectData: { chance: most } }]);
});

test.each([
  [null, "符文特殊词条不存在: attr=36, special=2"],
  [{ effect_data: [] }, "符文特殊词条缺少 effect_data: attr=36, special=2"],
  [{ effect_data: {} }, "符文特殊词条 effect_data.type 不支持: attr=36, special=2, type=(empty)"],
  [{ effect_data: { type: "buff", buff_id: 3 } }, "符文特殊词条引用的 Buff 不存在: attr=36, special=2, buff=3"],
  [{ effect_data: { type: "buff", buff_id: 2 } }, "符文特殊词条 Buff 类型不支持: attr=36, special=2, buff=2, type=2"],
])("the entry %j is skipped with a warning", (entry, warning) => {
  expect(resolve(entry, 1)).toEqual({ effects: [], warnings: [warning] });
});

// Values are hundredths of a per cent, so 504 reads 5.04%. `value` is not a display key of
// "damage", hence the null.
test.each([
  [" a%s, %s ", { type: "add_attribute", value: 504 }, "a5.04%, 5.04%"],
  ["a%s", { type: "buff", value2: 100 }, "a1%"],
  ["a%s", { type: "modify_summon", inherit_attack: 77 }, "a0.77%"],
  ["a%s", { type: "damage", value: 1 }, null],
  ["plain", null, "plain"],
  [" ", { type: "buff", value: 1 }, null],
])("the description %j with %j reads %j", (template, data, text) => {
  expect(formatRuneSpecialDescription(template, data)).toBe(text);
});

test("shields go oldest first, every reflection is used by every hit, and bonuses have strict bounds", () => {
  const runtime = new RuneSpecialRuntimeState();
  // Shields of 100 and 50 points: a hit of 120 empties the first and leaves 30 in the second.
  runtime.addShield(1, 1, 1000, 1000, -1);
  runtime.addShield(2, 1, 1000, 500, -1);
  expect(runtime.absorbDamage(120.9)).toEqual({ damage: 0, absorbed: 120 });
  expect(runtime.shields).toMatchObject([{ specialId: 2, remaining: 30 }]);

  // The first hit sends back 20 + 100. The second entry is then used up, so the next hit gives 20
  // and the last nothing.
  runtime.addReflect(1, 200, 2, -1);
  runtime.addReflect(2, 1000, 1, -1);
  expect([1, 2, 3].map(() => runtime.consumeReflect(1000))).toEqual([120, 20, 0]);

  // A duration of 0 survives the NaN tick, which is ignored, and goes at the first valid one. The
  // endless bonus stays: 35% missing makes three steps of 100.
  runtime.addConditionalDamage(1, 500, 5000, 0);
  runtime.addHpLossAttack(1, 1000, 100, -1);
  runtime.tick(Number.NaN);
  expect([5000, 5001].map((health) => runtime.modifyOutgoingDamage(1000, health))).toEqual([1000, 1050]);
  runtime.tick(1e6);
  expect([runtime.modifyOutgoingDamage(1000, 9000), runtime.getHpLossAttackBonus(65, 100)]).toEqual([1000, 300]);
});
