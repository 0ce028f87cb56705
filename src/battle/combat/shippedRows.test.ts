/*
 * Plays out the skill, rune and buff tables in simulated fights and compares the results with the
 * numbers written in the row descriptions. `runCheck` starts a fight with the row under test,
 * reads the numbers into `said` and hands both to the check registered for that row. Checks mostly
 * wait for hits or states and compare amounts with multiples of `ATTACK`. Two further tests cover
 * buffs that no row uses and the repeatability of a seeded fight.
 */
import { describe, expect, test } from "vitest";
import {
  BattleTimeStop,
  CombatEvent,
  DamageType,
  DefenseComponent,
  isStunned,
  MonsterIdComponent,
  MonsterType,
  StatusEffectComponent,
  StatusEffectType,
  TransformComponent,
} from "#battle/world";
import { BattleAttributeId as Attr } from "#data";
import { shippedTables } from "#data/tables/shippedTables";
import type { Entity } from "#ecs";
import { CombatAPI, formatRuneSpecialDescription, resolveRuneSpecialEffects } from ".";
import { BASIC, castOf, healthOf, statusOf } from "./testCombat";
import { ATTACK, type Fight, type Fighter, MAX_HP, startFight } from "./testFight";

// Every shipped row does in a fight what its description says. The expected numbers are read from the descriptions, in
// their order there; a percentage is given as a ratio. A row without a check here fails.

const tables = shippedTables();
/**
 * Read while the module loads, because `test.each` needs the rows before any test runs.
 */
const skills = await tables.read("base_skill");
const buffs = await tables.read("base_skill_buff");
const runes = await tables.read("base_rune_special_entry");
const attributes = await tables.read("base_magic_attr");

/**
 * "5.04%" becomes 0.0504 and a plain "3" stays 3. Checks pick the numbers by position, so
 * rewording a description in another order breaks its check.
 */
const numbersIn = (text: string): number[] =>
  [...text.matchAll(/([\d.]+)(%?)/g)].map(([, digits, percent]) => Number(digits) / (percent ? 100 : 1));

/** Damage is rounded down, also after a rounding error. */
const about = (amount: number) => expect.toSatisfy((actual: number) => Math.abs(actual - amount) <= 1, `${amount}`);
/**
 * The expected amounts of `count` hits in a row, each `factor` times the attack.
 */
const times = (factor: number, count = 1) => Array(count).fill(about(ATTACK * factor));
/** To a frame or two. */
const seconds = (length: number) => expect.closeTo(length, 1);
/**
 * Undefined for a unit that has no status effects at all, which counts as not carrying the buff.
 */
const carries = (unit: Entity, buffId: number) => unit.getComponent(StatusEffectComponent)?.hasEffectId(buffId);

/**
 * The distance kept from a chance, to try a random number on either side of it.
 */
const JUST = 1e-5;
/**
 * The flag keeps out hits that a rune deals by itself; `RUNE_HIT` selects those.
 */
const BASIC_HIT = { skillId: BASIC, damageType: DamageType.PHYSICAL, suppressRuneSpecial: false };
const BURN = { damageType: DamageType.DOT };
const RUNE_HIT = { suppressRuneSpecial: true };
const [STUN_SKILL, CLONE_SKILL, WHIRL_SKILL] = [100201, 100501, 100801];

interface Trial extends Fight {
  /** The numbers of the description. */
  said: number[];
  /** Matches the hits of the row's own skill. */
  own: { skillId: number };
}

interface Check {
  /** What the unit needs besides the row. */
  with?: Fighter;
  run(trial: Trial): Promise<void>;
}

/**
 * For skills that just deal damage: three hits of the row's own skill, each at the first number of
 * the description.
 */
const plainHits: Check = {
  async run({ hero, next, own, said }) {
    expect(await next(3, hero, own)).toEqual(times(said[0]!, 3));
  },
};

/**
 * Here the first number is a bonus on top of the normal damage. Two hits show that it is not spent
 * by the first.
 */
const moreDamage: Check = {
  async run({ hero, next, said }) {
    expect(await next(2, hero, BASIC_HIT)).toEqual(times(1 + said[0]!, 2));
  },
};

const moreCrits: Check = {
  async run({ hero, next, hitsOf, fixRandom, said }) {
    // A random number just under the chance must give a critical hit, and one just over it must
    // not.
    for (const offset of [-JUST, JUST]) {
      fixRandom(said[0]! + offset);
      await next(1, hero);
    }
    expect(hitsOf(hero).map((hit) => hit.isCrit)).toEqual([true, false]);
  },
};

/**
 * The same foe is hit before and after its type changes, so the bonus has to come from the type
 * and nothing else.
 */
const moreDamageAgainst = (monsterType: number): Check => ({
  async run({ hero, foe, next, said }) {
    expect(await next(1, hero)).toEqual(times(1));
    foe.getComponent(MonsterIdComponent)!.monsterType = monsterType;
    expect(await next(1, hero)).toEqual(times(1 + said[0]!));
  },
});

/** One basic attack at the random number `passing` lights a burn, and none of the next at `failing`. */
async function expectBurn(trial: Trial, passing: number, failing: number, [length, share]: number[]): Promise<void> {
  const { battle, hero, foe, next, hitsOf, lengthOf, fixRandom } = trial;
  fixRandom(passing);
  await next(1, hero);
  // From here on no hit may light the burn again, or its measured length would grow.
  fixRandom(failing);
  expect(await lengthOf(() => carries(foe, 1005), foe)).toEqual(seconds(length!));
  // Two more seconds would bring to light any tick that comes after the end. The burn must tick
  // once per second of its length.
  await battle.run(2);
  expect(hitsOf(hero, BURN).map((hit) => hit.amountRaw)).toEqual(times(share!, length));
}

const SKILL_CHECKS: Record<number, Check> = {
  1001: plainHits,
  1002: {
    // The empty hit list shows that the foe dealt nothing from the start of the fight until the
    // stun ended.
    async run({ hero, foe, next, lengthOf, hitsOf, own, said: [factor, stun] }) {
      expect(await next(1, hero, own)).toEqual(times(factor!));
      expect(await lengthOf(() => isStunned(foe), foe)).toEqual(seconds(stun!));
      expect(hitsOf(foe)).toEqual([]);
    },
  },
  1003: {
    // With a skill that comes after every `count` basic attacks, its second hit must have 2 *
    // `count` of them before it.
    async run({ hero, next, hitsOf, own, said: [count, factor] }) {
      expect(await next(2, hero, own)).toEqual(times(factor!, 2));
      expect(hitsOf(hero, BASIC_HIT)).toHaveLength(2 * count!);
    },
  },
  1004: {
    // The first heal has to come exactly when the foe has landed `count` hits. Starting at half
    // health leaves room for it.
    async run({ battle, hero, foe, until, hitsOf, said: [count, share] }) {
      const heals = battle.record(CombatEvent.Heal);
      healthOf(hero).current = MAX_HP / 2;
      await until(() => heals.length > 0);
      expect([hitsOf(foe).length, heals[0]!.amountRaw]).toEqual([count, about(MAX_HP * share!)]);
    },
  },
  1005: {
    // A clone must hit once per second of its life, each time for its share of the attack.
    async run({ until, clones, hitsOf, said: [count, life, share] }) {
      await until(() => clones().length > 0);
      const [clone] = clones();
      expect(clones()).toHaveLength(count!);
      expect(await until(() => clone!.isDestroyed, clone)).toEqual(seconds(life!));
      expect(hitsOf(clone!).map((hit) => hit.amountRaw)).toEqual(times(share!, life));
    },
  },
  1006: {
    // The first cast shows the plain damage on a foe that is not stunned. The stun for the second
    // is added only once that cast has begun, because it lasts just 2 seconds and must still be
    // there when the blow lands.
    async run({ hero, foe, next, until, own, said: [factor, bonus, stun] }) {
      expect([await next(1, hero, own), isStunned(foe)]).toEqual([times(factor!), false]);
      await until(() => castOf(hero).phase === "Idle");
      await until(() => castOf(hero).skillId === own.skillId);
      statusOf(foe).addEffect(1003, StatusEffectType.STUN, 2, 0, hero.id);
      expect(await next(1, hero, own)).toEqual(times(factor! + bonus!));
      expect(await until(() => !isStunned(foe), foe)).toEqual(seconds(stun!));
    },
  },
  1007: { run: (trial) => expectBurn(trial, trial.said[0]! - JUST, trial.said[0]! + JUST, trial.said.slice(1)) },
  1008: {
    // With a foe on either side, both must take the same six hits. The extra 0.2 seconds let the
    // last one land.
    async run({ battle, hero, foe, addFoe, next, hitsOf, own, said: [length, factor] }) {
      const behind = await addFoe(-150);
      await next(1, hero, own);
      await battle.run(length! + 0.2);
      const amounts = () =>
        [foe, behind].map(({ id }) => hitsOf(hero, { ...own, targetId: id }).map((hit) => hit.amountRaw));
      expect(amounts()).toEqual([times(factor!, 6), times(factor!, 6)]);
    },
  },
  1009: moreCrits,
  1010: {
    // An attack speed of 1000 is the normal one, so anything above it means that the bonus is
    // running.
    async run({ hero, until, hitsOf, said: [count, bonus, length] }) {
      const isFaster = () => CombatAPI.getAttackSpeed(hero) > 1000;
      await until(isFaster);
      expect([hitsOf(hero).length, CombatAPI.getAttackSpeed(hero)]).toEqual([count, about(1000 * (1 + bonus!))]);
      expect(await until(() => !isFaster())).toEqual(seconds(length!));
    },
  },
  1011: {
    // The foe's health decides: exactly 3 times the attack at full health, and more than 7.9 times
    // at half.
    async run({ hero, foe, next, own }) {
      const [onHealthy] = await next(1, hero, own);
      healthOf(foe).current = MAX_HP / 2;
      expect([onHealthy, (await next(1, hero, own))[0]! > 7.9 * ATTACK]).toEqual([3 * ATTACK, true]);
    },
  },
  1012: {
    // The foe's blows are recorded apart from the damage. Untouched health proves something only
    // because at least one blow was struck meanwhile.
    async run({ battle, hero, foe, lengthOf, next, said: [length] }) {
      const blows = battle.record(CombatEvent.Hit);
      expect(await lengthOf(() => carries(hero, 1002))).toEqual(seconds(length!));
      expect([blows.some((blow) => blow.sourceId === foe.id), healthOf(hero).current]).toEqual([true, MAX_HP]);
      expect(await next(1, foe)).toEqual(times(1));
    },
  },
  1013: {
    // Blows and hits that get through are counted separately. The first `count` blows all land;
    // the next two hits take three blows, so one of those is fended off.
    async run({ battle, foe, next, said: [count] }) {
      const blows = battle.record(CombatEvent.Hit);
      const countBlows = () => blows.filter((blow) => blow.sourceId === foe.id).length;
      await next(count!, foe);
      expect(countBlows()).toBe(count);
      await next(2, foe);
      expect(countBlows()).toBe(count! + 3);
    },
  },
  1014: moreDamage,
  2001: plainHits,
  2002: {
    // The effect entity must exist before any damage is dealt, so the damage cannot come from the
    // cast itself.
    async run(trial) {
      trial.foe.getComponent(TransformComponent)!.position.x = 280;
      await trial.until(() => trial.battle.entities.some((entity) => entity.name.startsWith("SkillEffect_200201")));
      expect(trial.hitsOf(trial.hero)).toEqual([]);
      await plainHits.run(trial);
    },
  },
  2003: {
    // Defense divides the damage here, hence the factor over 20. The same hit must then lower that
    // defense for the stated time.
    async run({ hero, foe, next, lengthOf, own, said: [factor, length] }) {
      foe.getComponent(DefenseComponent)!.defense = 20;
      expect(await next(1, hero, own)).toEqual(times(factor! / 20));
      const isWeakened = () => CombatAPI.buildDamageActorSnapshot(foe).defense < 20;
      expect(await lengthOf(isWeakened, foe)).toEqual(seconds(length!));
    },
  },
};

const RUNE_CHECKS: Record<number, Check> = {
  2: moreDamage,
  3: {
    async run({ foe, next, said }) {
      expect(await next(1, foe)).toEqual(times(1 - said[0]!));
    },
  },
  4: {
    with: { attributes: { [Attr.MaxHp]: 20 * ATTACK } },
    // `next` returns the first hit that gets past the shield. What was struck minus what got
    // through is the shield's size: if it holds 2.5 attacks, three blows are struck, half an
    // attack gets through, and the difference is 2.5.
    async run({ battle, hero, foe, next, said }) {
      const blows = battle.record(CombatEvent.Hit);
      const [firstWound] = await next(1, foe);
      const dealt = blows.filter((blow) => blow.sourceId === foe.id).length * ATTACK;
      expect(dealt - firstWound!).toEqual(about(healthOf(hero).max * said[0]!));
    },
  },
  5: {
    // Three and a half steps of health are missing, and only the three full ones may count.
    async run({ hero, next, said: [step, bonus] }) {
      expect(await next(1, hero)).toEqual(times(1));
      healthOf(hero).current = MAX_HP * (1 - 3.5 * step!);
      expect(await next(1, hero)).toEqual(times(1 + 3 * bonus!));
    },
  },
  6: {
    // One point above the threshold the first hit gets the bonus. That hit takes the foe below it,
    // so the second is plain.
    async run({ hero, foe, next, said: [threshold, bonus] }) {
      healthOf(foe).current = MAX_HP * threshold! + 1;
      expect(await next(2, hero)).toEqual([...times(1 + bonus!), ...times(1)]);
    },
  },
  7: {
    // The foe hits two times more than the reflection has uses; the extra hits must send nothing
    // back.
    async run({ hero, foe, next, hitsOf, said: [count, share] }) {
      await next(count! + 2, foe);
      expect(hitsOf(hero, RUNE_HIT).map((hit) => hit.amountRaw)).toEqual(times(share!, count));
    },
  },
  8: {
    with: { skills: [WHIRL_SKILL] },
    // The first hit shows the damage without the buff. The last basic hit made by the time the
    // buff has run out must still carry the bonus.
    async run({ hero, addFoe, next, lengthOf, hitsOf, said: [length, bonus] }) {
      expect(await next(1, hero)).toEqual(times(1));
      await addFoe(-150);
      expect(await lengthOf(() => carries(hero, 1011))).toEqual(seconds(length!));
      expect(hitsOf(hero, BASIC_HIT).at(-1)!.amountRaw).toEqual(about(ATTACK * (1 + bonus!)));
    },
  },
  9: {
    with: { skills: [STUN_SKILL] },
    // The match also fixes the number of hits: exactly one from the rune in 4 seconds, under the
    // skill's id.
    async run({ battle, hero, hitsOf, said }) {
      await battle.run(4);
      expect(hitsOf(hero, RUNE_HIT)).toMatchObject([{ skillId: STUN_SKILL, amountRaw: about(ATTACK * said[0]!) }]);
    },
  },
  10: {
    with: { skills: [CLONE_SKILL] },
    // The skill's own clone comes first and the rune's after it, so the last in the list has the
    // rune's share of the attack.
    async run({ until, clones, next, said: [count, share] }) {
      await until(() => clones().length > 0);
      expect(clones()).toHaveLength(1 + count!);
      expect(await next(2, clones().at(-1)!)).toEqual(times(share!, 2));
    },
  },
  11: {
    // 0.99 is meant to miss the chance and 0.01 to meet it, at both tested levels.
    async run({ hero, next, fixRandom, said }) {
      fixRandom(0.99);
      expect(await next(2, hero)).toEqual(times(1, 2));
      fixRandom(0.01);
      expect(await next(1, hero, RUNE_HIT)).toEqual(times(said[0]!));
    },
  },
  12: {
    // The share is of current health, and the basic attack has already taken its part when the
    // rune strikes. The second strike may come up to about a second after the pause, but not
    // before it.
    async run({ hero, next, until, hitsOf, said: [share, pause] }) {
      expect(await next(1, hero, RUNE_HIT)).toEqual([about((MAX_HP - ATTACK) * share!)]);
      const waited = await until(() => hitsOf(hero, RUNE_HIT).length > 1);
      expect([waited > pause! - 0.1, waited < pause! + 1.1]).toEqual([true, true]);
    },
  },
  13: { run: (trial) => expectBurn(trial, 0.01, 0.99, trial.said) },
  14: moreCrits,
  15: { ...moreDamage, with: { attributes: { [Attr.CritRate]: 10000 } } },
  16: moreDamageAgainst(MonsterType.Boss),
  17: moreDamageAgainst(MonsterType.Elite),
  18: {
    // Half health leaves room for both heals, which are measured against the attack and not
    // against health.
    async run({ battle, hero, next, said }) {
      const heals = battle.record(CombatEvent.Heal);
      healthOf(hero).current = MAX_HP / 2;
      await next(2, hero);
      expect(heals.map((heal) => heal.amountRaw)).toEqual(times(said[0]!, 2));
    },
  },
};

async function runCheck(check: Check | undefined, description: string, unit: Fighter, skillId = BASIC): Promise<void> {
  // A new table row therefore fails until a check is written for it.
  if (!check) throw new Error("This row has no check");
  // Where the row and its check set the same attribute, the check's value wins.
  const fight = await startFight({
    skills: [...(unit.skills ?? []), ...(check.with?.skills ?? [])],
    attributes: { ...unit.attributes, ...check.with?.attributes },
  });
  await check.run({ ...fight, said: numbersIn(description), own: { skillId } });
}

// Checks are found by `skill_id`, so rows that share one run the same check with their own
// numbers. Hits are matched by the row's `id`.
test.each(skills)("skill $id $name: $desc", (row) =>
  runCheck(SKILL_CHECKS[row.skill_id], row.desc, { skills: [row.id] }, row.id),
);

// At level 1 the base values apply; at 101 growth has added up to a hundred steps, fewer where the
// entry has a limit. The description is formatted from the grown data, so the checks hold at both
// levels.
describe.each([1, 101])("at level %i", (level) => {
  test.each(runes)("rune effect $id: $desc", (row) => {
    // Fighters own attributes, not runes, so the attribute that leads to this rune has to be found
    // first.
    const { id } = attributes.find((attribute) => attribute.rune_special_id === row.id)!;
    const [effect] = resolveRuneSpecialEffects([{ id, val: level }], attributes, runes, buffs).effects;
    const description = formatRuneSpecialDescription(row.desc, effect!.effectData)!;
    return runCheck(RUNE_CHECKS[row.id], description, { attributes: { [id]: level } });
  });
});

test("every buff is tried above, or here: the attack buff, which no skill gives yet", async () => {
  const fromSkills = skills.flatMap((skill) => skill.buff_data ?? []).map((buff) => buff.id);
  const used = [...fromSkills, ...runes.map((rune) => rune.effect_data.buff_id)];
  // Fails when a buff is added that no row uses, and also once 1001 comes into use.
  expect(buffs.map((buff) => buff.id).filter((id) => !used.includes(id))).toEqual([1001]);

  // A skill made up for this test. The buff adds a whole attack for 1.5 seconds, so two hits are
  // doubled and the third is back to normal.
  const base_skill = { 1: { id: 1, trigger_type: 5, buff_data: [{ id: 1001, duration: 1500, value: ATTACK }] } };
  const { hero, next } = await startFight({ skills: [1] }, {}, { tables: { base_skill } });
  expect(await next(3, hero)).toEqual([...times(2, 2), ...times(1)]);
});

test("the same seed gives the same fight, hit for hit", async () => {
  // Both sides fight with the same kit, which brings many skills and runes into play at once, with
  // rates that depend on random draws.
  const everything: Fighter = {
    skills: skills.filter((row) => row.lv === 1 && row.skill_id < 2000).map((row) => row.id),
    attributes: {
      ...Object.fromEntries(attributes.filter((row) => row.rune_special_id).map((row) => [row.id, 50])),
      [Attr.MaxHp]: 200 * ATTACK,
      [Attr.ComboRate]: 3000,
      [Attr.DodgePercent]: 1000,
      [Attr.LuckyHitRate]: 3000,
      [Attr.LuckyHitDamagePercent]: 900,
    },
  };
  async function play(seed: number) {
    const { battle, applied, hero, until } = await startFight(everything, everything, { seed });
    await battle.run(50);
    // The fight ends in mid-cast, where it has the most to leave behind for the next.
    await until(BattleTimeStop.isActive);
    battle.end();
    // Ids are taken relative to the hero, so two fights can be compared even if their entities are
    // numbered from different starting points.
    return applied.map((hit) => [hit.sourceId - hero.id, hit.skillId, hit.amountRaw].join());
  }
  const first = await play(7);
  expect(first.length).toBeGreaterThan(50);
  // Played after the first fight in the same process, so state left behind by it would show up
  // here as a difference.
  expect(await play(7)).toEqual(first);
  // Without this, a fight that ignored its seed would pass as well.
  expect(await play(8)).not.toEqual(first);
});
