/*
 * Plays whole hits through CombatAPI and the damage system, and checks what they leave behind:
 * amounts lost, events in order, status effects and health. Each test starts its own battle. A
 * basic hit takes 100 where a test does not change the attack, and rates are in parts of 10000, so
 * 5000 is a half.
 */
import { expect, test } from "vitest";
import {
  BattleAttributesComponent,
  CombatEvent,
  DamageType,
  DefenseComponent,
  MonsterIdComponent,
  StatusEffectType as Status,
  SummonedCloneLifetimeComponent,
  TransformComponent,
} from "#battle/world";
import { BattleAttributeId as Attr, PlayerPrefService } from "#data";
import type { EcsEvent, EcsScene } from "#ecs";
import { standIn } from "#test/standIn";
import { BASIC, castOf, damage, giveRunes, healthOf, startCombat, statusOf } from "../testCombat";
import { CombatAPI } from "./CombatAPI";

/** The short names of all events, in the order in which they are raised. */
function recordEvents({ events }: EcsScene): string[] {
  const names: string[] = [];
  const emit = events.emitSync.bind(events);
  events.emitSync = (event: EcsEvent<never>, payload: never) => {
    // Noted before it is passed on, so an event that a listener raises comes after the one that
    // caused it.
    names.push(event.replace(/^combat_|^rune_special_damage_/, ""));
    emit(event, payload);
  };
  return names;
}

/**
 * The duration of 2000 shows up on the stunned unit as 2 of time left.
 */
const STUNNING = { 1: { effect_data: [damage(100)], buff_data: [{ id: 1003, duration: 2000 }] } };

test("a killing hit takes no more than is left, steals life, is reflected, and only then is a death", async () => {
  const { battle, hit, amounts } = await startCombat();
  const hero = battle.addHero({ attack: 500, attributes: { [Attr.LifestealPercent]: 5000, [Attr.ComboRate]: 10000 } });
  const foe = battle.addUnit({ hp: 120 });
  // Below the maximum, so that the stolen life has room to show.
  healthOf(hero).current = 500;
  giveRunes(foe).addReflect(1, 1000, 5, -1);
  giveRunes(hero).addReflect(1, 1000, 5, -1);
  const events = recordEvents(battle);

  expect([hit(hero, foe), hit(hero, foe)]).toEqual([true, false]);
  // The second request is the 12 that the foe reflects. The settled event belongs to the hero, who
  // survives and does not reflect it in turn. The certain combo adds nothing, because the foe is
  // already dead.
  expect(events.join(" ")).toBe("hit damage_request damage heal damage_request damage settled death");
  expect([amounts(), healthOf(hero).current]).toEqual([[120, 12], 500 + 60 - 12]);
});

test("only a basic attack combos, once, and without a second hit event", async () => {
  const { battle, hit, skill, amounts } = await startCombat(STUNNING);
  const hero = battle.addHero({ attributes: { [Attr.ComboRate]: 10000 } });
  const foe = battle.addUnit();
  const hits = battle.record(CombatEvent.Hit);
  hit(hero, foe);
  hit(hero, foe, 1);
  CombatAPI.applyRawHit(battle, hero, foe, skill(BASIC), 7, DamageType.DOT);
  CombatAPI.applyRawHit(battle, hero, foe, skill(BASIC), -8, DamageType.PHYSICAL, { allowCombo: false });
  // The basic hit lands twice, the skill once, the damage over time once, and the raw -8 once as a
  // damage of 1: five amounts from four hits.
  expect([amounts(), hits.length]).toEqual([[100, 100, 100, 7, 1], 4]);
});

test("invincibility comes before the dodge, the dodge before the block, the block before the shields", async () => {
  const { battle, hit, amounts } = await startCombat();
  const hero = battle.addHero();
  const foe = battle.addUnit();
  const dodges = battle.record(CombatEvent.Dodge);
  const status = statusOf(foe);
  status.addEffect(1, Status.INVINCIBLE, 9, 0, 0);
  status.addEffect(2, Status.BLOCK, 9, 10000, 0);
  status.addEffect(3, Status.BLOCK, 9, 9999, 0);
  status.addEffect(4, Status.BLOCK, 9, 10000, 0);
  foe.getComponent(DefenseComponent)!.dodgeRate = 1;
  giveRunes(foe).addShield(1, 1, 1000, 1300, -1);

  // Stopped by invincibility, so this one does not count as a dodge.
  hit(hero, foe);
  status.effects[0]!.timeLeft = 0;
  hit(hero, foe);
  foe.getComponent(DefenseComponent)!.dodgeRate = 0;
  // The first block stops one hit. The live block of 9999 then stands in front of the full one and
  // stops nothing, so the shield of 130 takes 100 and then 30 of the next two hits, which leaves
  // 70, and the last hit takes its full 100.
  for (let i = 0; i < 4; i++) hit(hero, foe);
  expect([dodges.length, amounts()]).toEqual([1, [70, 100]]);
  expect(status.effects.map((effect) => effect.timeLeft)).toEqual([0, 0, 9, 9]);
});

test("a hit stuns, but not a unit in a cast; a clone is not hit at all", async () => {
  const { battle, hit } = await startCombat(STUNNING);
  const hero = battle.addHero();
  const [idle, casting, clone] = [battle.addUnit(), battle.addUnit(), battle.addUnit()] as const;
  castOf(casting).phase = "Casting";
  clone.getOrCreateComponent(SummonedCloneLifetimeComponent);
  expect([idle, casting, clone].map((foe) => hit(hero, foe, 1))).toEqual([true, true, false]);
  expect(statusOf(idle).effects).toMatchObject([{ type: Status.STUN, timeLeft: 2, sourceId: hero.id }]);
  expect(statusOf(casting).effects).toEqual([]);
});

test("attack percentage counts once: what was gained in battle, not what the unit came with", async () => {
  const { battle, hit, amounts } = await startCombat();
  const hero = battle.addHero({ attack: 1000, attributes: { [Attr.AttackPercent]: 30000 } });
  const foe = battle.addUnit({ hp: 1e6 });
  hit(hero, foe);
  hero.getComponent(BattleAttributesComponent)!.addValue(Attr.AttackPercent, 1250);
  hit(hero, foe);
  statusOf(hero).addEffect(1, Status.ATTRIBUTE, 9, 1250, 0, 1, Attr.AttackPercent);
  hit(hero, foe);
  giveRunes(hero).addHpLossAttack(1, 1000, 2500, -1);
  healthOf(hero).current = 650;
  hit(hero, foe);
  // The 30000 brought along adds nothing to the first hit. The 1250 gained and the 1250 buffed
  // give 1125 and then 1250. The rune adds 7500 for lost health, and 10000 in all doubles the
  // attack.
  expect(amounts()).toEqual([1000, 1125, 1250, 2000]);
});

test("watched adverts soften a monster's blow, and a duel uses the duel's formula", async () => {
  const { battle, hit, amounts } = await startCombat();
  const hero = battle.addHero({ attributes: { [Attr.PeakDamagePercent]: 10000 } });
  const foe = battle.addUnit();
  foe.getComponent(MonsterIdComponent)!.damageReduc = [[2, 6280]];
  standIn(PlayerPrefService, { getSysAdTotalTimes: () => 3 });
  hit(foe, hero);
  hit(hero, foe);
  battle.arenaBattleActive = true;
  hit(hero, foe);
  // Three adverts reach the entry for 2, whose 6280 leaves 37.2 of the monster's 100. The hero's
  // 10000 counts only in the arena, where it turns 100 into 200.
  expect(amounts()).toEqual([37, 100, 200]);
});

test("attack speed has a cap and a floor; ranges run from edge to edge; facing falls back on positions", async () => {
  const { battle } = await startCombat();
  const fast = battle.addHero({ attackSpeed: 3000, attributes: { [Attr.AttackSpeedPercent]: 5000 } });
  const slow = battle.addUnit({ x: -90, y: 160, attributes: { [Attr.AttackSpeedPercent]: -9500 } });
  // 3000 * 1.5 is 4500, cut to 4000. For the slow unit, 1 - 0.95 is lifted to 0.1, which leaves
  // 100.
  expect([fast, slow].map(CombatAPI.getAttackSpeed)).toEqual([4000, 100]);
  expect([50, 49.9, -50].map((range) => CombatAPI.isBodyEdgeWithinRange(fast, slow, range))).toEqual([
    true,
    false,
    false,
  ]);
  // Without a position the distance is infinite, so even this range is too short.
  expect(CombatAPI.isBodyEdgeWithinRange(fast, battle.createEntity("nowhere"), 1e9)).toBe(false);
  expect(CombatAPI.getFacingX(fast, slow)).toBe(1);
  // A scale of 0 tells no direction, so the slow unit's place on the left now decides.
  fast.getComponent(TransformComponent)!.scale.x = 0;
  expect(CombatAPI.getFacingX(fast, slow)).toBe(-1);
});
