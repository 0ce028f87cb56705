/*
 * Evaluates formulas for a caster with 1000 attack and a target at half health, and checks both
 * the value and whether a warning is logged.
 */
import { expect, test } from "vitest";
import { healthOf, startCombat } from "../testCombat";
import { evaluateDamageFormula } from "./evaluateDamageFormula";

/**
 * base_damage stands for the attack as well, so the first formula is 1000 + 1000 * 0.02 * 0.5 *
 * 100 = 2000.
 */
const VALUES: Record<string, number> = {
  "caster.attack * 1.0+ (base_damage * 0.02 * (1 - target.hp_percent) * 100)": 2000,
  "caster.max_hp / 8 / 5": 100,
  "2 * 3 + 4": 10,
  "2 ** 3 ** 2": 512,
  "2 ** -1": 0.5,
  "(-2) ** 2": 4,
  "2)+(3": 5,
  "1 - - 2": 3,
  "3-+2": 1,
  ".5 + 12.\u00a0+ 0.25": 12.75,
  "2 /* 3 */ + 1 // 4\n": 3,
};
const SILENTLY_ZERO = ["", "1 - 3", "10 / 0", "0 / 0", "caster.attack_speed", "2 /* three */", "process.exit(1)"];
/**
 * These pass the character check but not the parser. In "2 // 3" the comment swallows the closing
 * parenthesis that is put around the text.
 */
const MALFORMED = [
  " ",
  "05 + 1",
  "1--2",
  "1++2",
  "-2 ** 2",
  "2 ** -1 ** 2",
  "(2",
  "1.2.3",
  ".",
  "1 2",
  "()",
  "2 /* 3",
  "2 // 3",
  "/2",
];

test("formulas give their value; faulty ones give 0, and malformed ones a warning too", async () => {
  const { battle, log } = await startCombat();
  const caster = battle.addHero({ attack: 1000, hp: 4000 });
  const target = battle.addUnit({ hp: 1e7 });
  healthOf(target).current = 5e6;
  const evaluate = (formula: string) => evaluateDamageFormula(caster, target, formula);

  for (const [formula, value] of Object.entries(VALUES)) expect(evaluate(formula), formula).toBe(value);
  for (const formula of [...SILENTLY_ZERO, ...MALFORMED]) expect(evaluate(formula), formula).toBe(0);
  // 1 / 1e7 is written as 1e-7, and its letter fails the character check.
  healthOf(target).current = 1;
  expect(evaluate("1 + target.hp_percent")).toBe(0);
  expect(log.warn.mock.calls.map((call) => call[1])).toEqual(MALFORMED.map((text) => `伤害公式解析失败: ${text}`));
});
