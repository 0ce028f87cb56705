/*
 * Checks how active skills are chosen, at two levels. The first test hands scoreActiveSkill a
 * context built for each scene and compares one score per skill. The second runs a battle, where
 * the scores show only through the order in which the hero's casts are executed.
 */
import { expect, test } from "vitest";
import { AutoSkillCastComponent, CombatEvent, MonsterIdComponent, MonsterType, StatusEffectType } from "#battle/world";
import { GamePrefService } from "#data";
import { standIn } from "#test/standIn";
import { BASIC, damage, healthOf, intentOf, startCombat, statusOf } from "../testCombat";
import { scoreActiveSkill } from "./scoreActiveSkill";

const [SINGLE, TWIN, AREA, HEAL, INVINCIBLE, SUMMON, CONDITIONAL] = [1, 2, 3, 4, 5, 6, 7];
const SKILLS = {
  [SINGLE]: { cd: 9000, effect_data: [damage(100)] },
  [TWIN]: { cd: 9000, effect_data: [damage(100)] },
  [AREA]: { cd: 9000, effect_data: [{ type: "damage", radius: 200 }] },
  [HEAL]: { effect_data: [{ type: "heal" }] },
  [INVINCIBLE]: { buff_data: [{ id: 1002 }] },
  [SUMMON]: { effect_data: [{ type: "summon" }] },
  [CONDITIONAL]: { effect_data: [{ type: "damage_conditional" }] },
};

test.each([
  ["one opponent", { foes: [100] }, [35, 0, 0, 120, 95, 15]],
  ["a pair", { foes: [100, -260] }, [35, 90, 0, 120, 95, 15]],
  ["a stunned boss near its end", { foes: [100], isBeaten: true }, [85, 120, 0, 170, 145, 130]],
  ["an opponent out of range", { foes: [461] }, [0, 0, 0, 120, 95, 0]],
  ["low health", { foes: [100], health: 250 }, [35, 0, 160, 170, 95, 15]],
  ["nobody, at the threshold of health", { foes: [], health: 450 }, [0, 0, 140, 0, 0, 0]],
])("scores with %s", async (_, scene: { foes: number[]; health?: number; isBeaten?: boolean }, expected) => {
  const { battle, skill } = await startCombat(SKILLS);
  const unit = battle.addHero();
  const hostiles = scene.foes.map((x) => battle.addUnit({ x }));
  const target = hostiles[0] ?? null;
  healthOf(unit).current = scene.health ?? 1000;
  if (target && scene.isBeaten) {
    target.getComponent(MonsterIdComponent)!.monsterType = MonsterType.Boss;
    healthOf(target).current = 299;
    statusOf(target).addEffect(1003, StatusEffectType.STUN, 1, 0, 0);
  }
  // A health of 450 against a maximum of 1000 is a share of exactly 0.45, so the last scene shows
  // that the threshold itself already counts as low.
  const context = { unit, target, hostiles, minAoeEnemyCount: 2, lowHpThreshold: 0.45 };
  // The ids stand in the order of the expected columns. TWIN is left out because its data equals
  // that of SINGLE.
  const scores = [SINGLE, AREA, HEAL, INVINCIBLE, SUMMON, CONDITIONAL].map((id) =>
    scoreActiveSkill(skill(id), context),
  );
  expect(scores).toEqual(expected.map((score) => expect.closeTo(score)));
});

test("the hero waits for the setting and the countdown, then casts the best skills first on the nearest", async () => {
  const { battle } = await startCombat(SKILLS);
  const { gamePrefModel } = standIn(GamePrefService, { gamePrefModel: { isAutoBattleOn: false } });
  const hero = battle.addHero({ skills: [BASIC, TWIN, SINGLE, AREA] });
  hero.getComponent(AutoSkillCastComponent)!.requireAutoBattleEnabled = true;
  battle.addUnit({ x: 200 });
  // Added second but 100 away instead of 200, so taking the first opponent found would fail the
  // test.
  const nearest = battle.addUnit({ x: -100 });
  const executed = battle.record(CombatEvent.SkillExecuted);

  await battle.run(1);
  // With the setting on, only the lock still holds the hero back. It also clears the basic request
  // made next, which is why the opponent keeps its 1000 health.
  gamePrefModel.isAutoBattleOn = battle.arenaActionLocked = true;
  intentOf(hero).requestBasic(0, nearest.id, "input");
  await battle.run(1);
  expect([executed, healthOf(nearest).current]).toEqual([[], 1000]);
  battle.arenaActionLocked = false;
  await battle.run(2);
  // AREA leads because it outscores the others against two opponents. TWIN and SINGLE tie, and
  // TWIN stands earlier in the hero's list although its id is higher. Cooldowns of 9 seconds rule
  // out repeats within this run.
  expect(executed).toMatchObject([AREA, TWIN, SINGLE].map((skillId) => ({ skillId, targetId: nearest.id })));
});
