/*
 * Checks on which occasion a rune effect acts, on whom, and how often, by giving a hero runes and
 * letting it execute skills and land hits. Buffs are counted on both units; extra damage and burns
 * are read from the list of damage amounts.
 */
import { expect, test } from "vitest";
import { BASIC, damage, giveRunes, startCombat, statusOf } from "../testCombat";

const [STRIKE, ON_ATTACK] = [1, 2];
const BASIC_GROUP = 1001;

async function start() {
  const combat = await startCombat({
    [STRIKE]: { effect_data: [damage(100, { count: 2 })] },
    [ON_ATTACK]: { trigger_type: 4, effect_data: [damage(100, { count: 2 })] },
  });
  const hero = combat.battle.addHero();
  return { ...combat, hero, foe: combat.battle.addUnit({ hp: 1e6 }) };
}

const buff = (target: string, more = {}) => ({ type: "buff", buff_id: 1, duration: 9000, value: 1, target, ...more });

// Columns are trigger, buff target, skill, and the buffs then found on hero and foe. A start
// effect has no enemy yet, "ally" names nobody, and the on-attack skill gives its buff once at
// execution instead of once for each of its two hits.
test.each([
  [1, "self", STRIKE, [1, 0]],
  [1, "enemy", STRIKE, [0, 0]],
  [2, "self", STRIKE, [1, 0]],
  [2, "hit_target", STRIKE, [0, 2]],
  [2, "hit_target", ON_ATTACK, [0, 1]],
  [2, "ally", STRIKE, [0, 0]],
  [4, "self", STRIKE, [0, 0]],
  [4, "damage_target", STRIKE, [0, 2]],
  [4, "damage_target", ON_ATTACK, [0, 0]],
])(
  "a buff of trigger %i for %s, with the two hits of skill %i, lands %j times",
  async (trigger, target, id, counts) => {
    const { battle, execute, hit, hero, foe } = await start();
    giveRunes(hero, { trigger_type: trigger, skill_id: id, effect_data: buff(target) });
    await battle.run(0.1);
    execute(hero, id, foe);
    // A basic hit belongs to another skill group and must add no buff.
    hit(hero, foe);
    expect([hero, foe].map((unit) => statusOf(unit).effects.length)).toEqual(counts);
  },
);

test("an incomplete buff warns and spends its cooldown", async () => {
  const { execute, hero, foe, log } = await start();
  giveRunes(hero, { trigger_type: 2, skill_id: STRIKE, effect_data: buff("enemy", { duration: 0, cd: 1000 }) });
  execute(hero, STRIKE, foe);
  // Two hits but one warning: the first started the cooldown although its buff was refused.
  expect(log.warn.mock.calls).toEqual([
    ["RuneSpecialEffectSystem", "不支持或配置不完整的符文 Buff: special=1, buff=1, type=1"],
  ]);
});

test("a burn does not light itself again, while extra damage follows its ticks but never itself", async () => {
  const { battle, hit, hero, foe, amounts } = await start();
  const onHit = { trigger_type: 4, skill_id: BASIC_GROUP };
  giveRunes(
    hero,
    { ...onHit, effect_data: buff("hit_target", { buff_id: 5, duration: 2000, value: 1000 }) },
    { ...onHit, effect_data: { type: "extra_damage", damage_percent: 500 } },
  );
  hit(hero, foe, BASIC);
  await battle.run(6);
  // The hit of 100 brings 5 extra, then each of the two burn ticks of 10 brings 5 more. A burn
  // that lit itself again would go on ticking through the 6 s.
  expect(amounts()).toEqual([100, 5, 10, 5, 10, 5]);
});
