/*
 * Checks how skill and buff rows are parsed and how the config managers cache them. The two tables
 * feed raw rows straight to the parsers, without any service. The last test runs against a started
 * combat and spies on the table reader, so that it can count the actual reads. Its steps share the
 * managers' caches and depend on their order.
 */
import { expect, test, vi } from "vitest";
import { SkillType, TargetType } from "#battle/world";
import { SkillBuffRuntimeType as Runtime, TableReaderService } from "#data";
import { Context } from "#framework";
import { startCombat } from "../testCombat";
import { parseSkillRow } from "./parseSkillRow";
import { SkillBuffConfigManager } from "./SkillBuffConfigManager";
import { parseBuffRow } from "./SkillBuffData";
import { SkillConfigManager } from "./SkillConfigManager";

/**
 * Builds a row whose effects have nothing but a type, for the cases where only the order of types
 * matters.
 */
const effects = (...types: string[]) => ({ effect_data: types.map((type) => ({ type })) });

test.each([
  [
    { id: "7", cd: 12000, cast_range: 0, range: 150 },
    { id: 7, skillId: 7, cooldown: 12, range: 150 },
  ],
  [
    { cd: "x", effect: "a", sound: "0", effect_spwan: 2 },
    { cooldown: 0, effectPrefab: "", sound: "", effectSpawn: 0 },
  ],
  [
    { effect: " 1001 ", effect_spwan: "1" },
    { effectPrefab: "1001", effectSpawn: 1 },
  ],
  [{ action_name: ["normalA", [" normalB", "fly"], "0", 5] }, { actionNames: ["normalA", "normalB"] }],
  [
    { hit_stop_args: [10, "35", "x"], effect_data: "x" },
    { hitStopArgs: [10, 35, 0], effectData: [], actionName: "" },
  ],
  [{ is_active_skill: 0, trigger_type: 1 }, { skillType: SkillType.PASSIVE }],
  [{ is_active_skill: "0" }, { skillType: SkillType.MELEE, targetType: TargetType.SINGLE, damageMultiplier: [1] }],
  [
    { effect: "shot", effect_data: [{ bullet_speed: 800 }] },
    { skillType: SkillType.PROJECTILE, bulletSpeed: 800 },
  ],
  [effects("damage", "heal", "aoe_x"), { skillType: SkillType.ACTIVE, targetType: TargetType.SELF }],
  [effects("aoe_x", "heal"), { targetType: TargetType.CIRCLE }],
  [{ effect_data: [{ damage_percent: 0 }, { damage_percent: 45000 }] }, { damageMultiplier: [4.5] }],
  [{ buff_data: [{ id: 1001 }, { id: 1003, duration: 2000 }, { id: 1003, duration: 5000 }] }, { stunSecond: 2 }],
])("the skill row %j", (row, expected) => {
  // Compares only the fields that a case names; the others may hold anything.
  expect(parseSkillRow(row)).toMatchObject(expected);
});

// The last value of each case is the expected `defaultHarmful`. The block buff has a harmful kind
// and still expects false, because the kind counts for attribute buffs only.
test.each([
  [{ buff_type: 1, desc: "眩晕", pos: 2.7 }, { runtimeType: Runtime.Unknown, pos: 2 }, false],
  [{ buff_type: 7, attr: 5, buff_kind: 1, pos: 5 }, { runtimeType: Runtime.Attribute, pos: -1 }, true],
  [
    { buff_type: 4, attr: 5, buff_kind: 1, effect: "b", pos: "" },
    { runtimeType: Runtime.Block, effect: "", pos: -1 },
    false,
  ],
  [{ desc: "流血不止" }, { runtimeType: Runtime.Dot }, true],
])("the buff row %j", (row, expected, isHarmful) => {
  expect(parseBuffRow(row)).toMatchObject(expected);
  expect(parseBuffRow(row).defaultHarmful).toBe(isHarmful);
});

test("a skill is read once, comes with its buffs, and stays absent when it has no row or cannot be read", async () => {
  const { log } = await startCombat();
  const skills = SkillConfigManager.instance;
  // The spy still calls the real reader; it records only reads made from here on.
  const readOne = vi.spyOn(Context.requireService(TableReaderService), "readOne");

  // The first call finds nothing in the cache, returns null and starts the load.
  expect(skills.getOrPreload(100201)).toBeNull();
  // Both calls join the load already in flight, so they receive the very same object.
  const [first, second] = await Promise.all([skills.getSkillData(100201), skills.getSkillData(100201)]);
  expect(first).toBe(second);
  // The buff can be read synchronously at once, because the skill's load waits for its buffs.
  expect(SkillBuffConfigManager.instance.getBuffDataSync(1003)?.runtimeType).toBe(Runtime.Stun);

  // Applies to the next read only, which is that of 100301.
  readOne.mockRejectedValueOnce(new Error("gone"));
  // Awaited one by one, so each repeated id meets the null cached before it. The ids 0 and -5
  // never reach the reader, as only positive ids are loaded.
  for (const id of [100301, 100301, 5, 5, 0, -5]) expect(await skills.getSkillData(id)).toBeNull();
  // The third argument of `readOne` is the id. The buff 1003 follows its skill, and no id appears
  // twice.
  expect(readOne.mock.calls.map((call) => call[2])).toEqual([100201, 1003, 100301, 5]);
  // Only the read that threw is logged; the absent row 5 gives null without a warning.
  expect(log.warn.mock.calls).toEqual([["SkillConfigManager", "读取 base_skill 失败: id=100301", new Error("gone")]]);
});
