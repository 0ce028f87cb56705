/*
 * Checks the rules that the battle components keep on their own, without a world or systems. Each
 * test builds a fresh component, feeds it a short run of calls and compares the state that
 * results. The order of those calls is often the point, because duplicates, ties and replaced
 * values depend on what came before.
 */
import { expect, test } from "vitest";
import { numberToLong } from "#protocol";
import {
  AnimationStateComponent,
  BattleAttributesComponent,
  HealthComponent,
  MonsterAttackGrowthComponent,
  MonsterTerritoryComponent,
  PassiveSkillStateComponent,
  SkillBookComponent,
  StatusEffectComponent,
  StatusEffectType,
} from "..";

// The last row has a `max` of 0, which means no cap, so 150 stays as it is.
test.each([
  [-5, 100, 0],
  [150, 100, 100],
  [150, 0, 150],
])("health %i of %i is clamped to %i", (current, max, clamped) => {
  const health = Object.assign(new HealthComponent(), { current, max });
  health.clampCurrent();
  expect([health.current, health.isAlive()]).toEqual([clamped, clamped > 0]);
});

test("attributes take the server's and the tables' values; the first of an id counts, and only attack speed has a cap", () => {
  const attributes = new BattleAttributesComponent();
  // The first value exceeds the signed 32-bit range, so it would come out wrong if it were cut to
  // 32 bits. The entry with id 0 is dropped, and "x" counts as 0.
  attributes.setFromList([
    { id: 1, val: numberToLong(2_889_989_473) },
    { id: 1, val: 7 },
    { id: 0, val: 9 },
    { id: 15, val: 3800 },
    { id: 2, val: "x" },
  ]);
  attributes.addValue(15, 500);
  attributes.addValue(2, -300);
  attributes.addValue(3, 0);
  // Attribute 15 would reach 3800 + 500 = 4300 but stops at 4000. Adding 0 to attribute 3 creates
  // no entry, hence the fallback -1. The repeated id 1 still takes a place, which makes four
  // entries.
  expect([1, 15, 2, 3].map((id) => attributes.getValue(id, -1))).toEqual([2_889_989_473, 4000, -300, -1]);
  expect(attributes.values).toHaveLength(4);
});

// 200 × 5000 / 10000 = 100, then 20 more per attack until 8000 caps it at 160. With a growth of 0
// the initial factor is ignored too, so the hit keeps its full 200.
test.each<[[number, number, number], number[]]>([
  [
    [5000, 1000, 8000],
    [100, 120, 140, 160, 160],
  ],
  [
    [5000, 0, 8000],
    [200, 200],
  ],
])("a monster with the growth %j hits with %j", (factors, hits) => {
  const growth = new MonsterAttackGrowthComponent();
  growth.setup(...factors);
  for (const hit of hits) {
    // The power is read before the attack is recorded, so the first hit uses the initial factor.
    expect(growth.calculateAttackPower(200)).toBe(hit);
    growth.recordAttack();
  }
});

test("the earliest of the most hated players is picked, and hatred 0 forgets one", () => {
  const territory = new MonsterTerritoryComponent();
  for (const [player, hatred] of [
    [1, 9],
    [2, 5],
    [3, 5],
    [1, 0],
    [4, 0],
  ])
    territory.setHatred(player!, hatred!);
  // Player 1 was removed and player 4 never entered. Players 2 and 3 tie at 5, and the earlier one
  // wins.
  expect([territory.pickTopHatredPlayerId(), territory.hatredList.length]).toEqual([2, 2]);
});

test("a skill book keeps the valid ids, and a basic attack only from among them", () => {
  const book = new SkillBookComponent();
  book.setSkills([0, 3, "7", "x", 3], 7);
  expect(book).toEqual({ skillIds: [3, 7, 3], basicSkillId: 7 });
  // Passing the book its own array works because the ids are copied before the old ones are
  // replaced.
  book.setSkills(book.skillIds, 9);
  expect(book).toEqual({ skillIds: [3, 7, 3], basicSkillId: 0 });
});

test("a passive's counter stays full, and cooldowns run out one by one", () => {
  const passives = new PassiveSkillStateComponent();
  // The array only sets the number of calls; they all count for skill 5, whose counter goes 1, 2,
  // 3, 3.
  expect([1, 2, 3, 4].map(() => passives.advanceCounter(5, 3))).toEqual([false, false, true, true]);
  expect(passives.counters.get(5)).toBe(3);

  for (const [id, sec] of [
    [1, 0.3],
    [2, 1],
    [3, 2],
    [3, 0],
    [4, 0.5],
  ])
    passives.startCooldown(id!, sec!);
  passives.tickCooldowns(0.5);
  // Skill 3 was made ready by its second start with 0 seconds. Skill 4 lands exactly on 0, which
  // already counts as ready.
  expect([1, 2, 3, 4].map((id) => passives.getCooldownLeft(id))).toEqual([0, 0.5, 0, 0]);
  expect([passives.isCooldownReady(1), passives.isCooldownReady(2)]).toEqual([true, false]);
});

test("status effects stack, and count only while they have time left", () => {
  const status = new StatusEffectComponent();
  for (const [sec, value] of [
    [5, 500],
    [Infinity, -200],
    [-2, 30],
    [Number.NaN, 4],
  ]) {
    status.addEffect(7, StatusEffectType.ATTRIBUTE, sec!, value!, 1, 1, 5);
  }
  status.addEffect(8, StatusEffectType.STUN, 0, 0, 1);
  // Only 500 and -200 add up: the negative and the NaN duration both become 0 seconds.
  expect([status.getAttributeValueSum(5), status.getAttributeValueSum(6)]).toEqual([300, 0]);
  expect([status.hasEffectType(StatusEffectType.STUN), status.hasEffectId(8), status.hasEffectId(7)]).toEqual([
    false,
    false,
    true,
  ]);
});

test("of one frame's animation requests a death beats a cast, a cast beats locomotion, and the losers are dropped", () => {
  const animation = new AnimationStateComponent();
  animation.requestLocomotion("run");
  animation.requestCast("skill1");
  animation.requestLocomotion("");
  // The cast was the second request, hence sequence 2. The later locomotion request loses, yet its
  // empty name still sets the lasting state to idle.
  expect(animation.consumeHighestRequest()).toMatchObject({ animationName: "skill1", loop: false, sequence: 2 });
  expect([animation.consumeHighestRequest(), animation.state, animation.intentKind]).toEqual([null, "idle", "Cast"]);

  // Here the stronger request comes first, so priority decides and not recency.
  animation.requestDeath();
  animation.requestCast("normalA");
  expect([animation.consumeHighestRequest()?.kind, animation.state]).toEqual(["Death", "died"]);
});
