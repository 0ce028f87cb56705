/*
 * Checks record pooling and the per-frame entity lists against a started battle world. Records are
 * dirtied by `soil`, sent through `destroyAndRecycle`, acquired again and compared with new ones
 * through `describe`. The list test depends on its order of calls, since the first question of a
 * frame fixes the answer until the world steps or the cache is cleared.
 */
import { expect, test } from "vitest";
import type { RecordClass } from "#ecs";
import { startBattleWorld } from "#test/battleWorld";
import * as world from "..";
import { acquirePooled, destroyAndRecycle, EntityTags, HealthComponent } from "..";

const RECORDS = Object.entries(world).filter(([name]) => name.endsWith("Component")) as [string, RecordClass][];
const UNPOOLED = ["CameraFollowComponent", "CameraZoomComponent", "CombatStateComponent", "MapTranslucencyComponent"];

/** Changes every public field, in place where it holds a collection or a vector. */
function soil(record: object): void {
  const fields = record as Record<string, unknown>;
  for (const [key, value] of Object.entries(fields)) {
    if (["locomotion", "cast", "death"].includes(key)) continue;
    if (typeof value === "boolean") fields[key] = !value;
    else if (typeof value !== "object" || value === null || Object.isFrozen(value)) fields[key] = 77;
    else if (value instanceof Map || value instanceof world.Cooldowns) value.set(7, 7);
    else if (value instanceof Set) value.add(7);
    else if (Array.isArray(value)) value.push(7);
    else soil(value);
  }
}

/**
 * Cooldowns are compared by their number of entries alone.
 */
const describe = (record: object) =>
  Object.entries(record).map(([key, value]) => [key, value instanceof world.Cooldowns ? value.size : value]);

test("every recycled record comes back as new, and an entity's own record comes back untouched", async () => {
  const battle = await startBattleWorld();
  const unpooled: string[] = [];
  for (const [name, type] of RECORDS) {
    const first = battle.createEntity("first");
    const record = acquirePooled(first, type);
    soil(record);
    // The entity still owns the record, so it must come back with its soiled values; this also
    // proves that `soil` changed something.
    expect(describe(acquirePooled(first, type)), name).not.toEqual(describe(new type()));
    destroyAndRecycle(first);

    const next = acquirePooled(battle.createEntity("next"), type);
    expect(describe(next), name).toEqual(describe(new type()));
    // A different object means that the class has no pool and a new record was made.
    if (next !== record) unpooled.push(name);
  }
  expect(unpooled.sort()).toEqual(UNPOOLED);
});

test("recycling a monster leaves its table row alone", async () => {
  const monster = (await startBattleWorld()).addUnit();
  const ofTable: [number, number][] = [[10, 500]];
  // The reset must replace this array, not empty it in place: `length = 0` would leave the table
  // row with 0 entries where it had 1.
  monster.getComponent(world.MonsterIdComponent)!.damageReduc = ofTable;
  destroyAndRecycle(monster);
  expect(ofTable).toHaveLength(1);
});

test("the alive lists hold for one frame, and leave out the dead, the dormant and clones", async () => {
  const battle = await startBattleWorld();
  const { queryCache } = battle;
  const [hero, clone] = [battle.addHero(), battle.addHero()];
  const [doomed, dormant, unbuilt] = [battle.addUnit(), battle.addUnit(), battle.createEntity("unbuilt")];
  unbuilt.tag = EntityTags.ENEMY;
  acquirePooled(clone, world.SummonedCloneLifetimeComponent);
  dormant.getComponent(world.MonsterAIComponent)!.dormant = true;
  const ids = (entities: readonly { id: number }[]) => entities.map(({ id }) => id);

  expect(ids(queryCache.getAlivePlayers(battle))).toEqual([hero.id]);
  // The question above filled both lists, so `doomed` stays listed for this frame even at 0
  // health. `unbuilt` counts as alive because it has no health record.
  doomed.getComponent(HealthComponent)!.current = 0;
  expect(ids(queryCache.getAliveEnemies(battle))).toEqual([doomed.id, unbuilt.id]);
  await battle.step();
  expect(ids(queryCache.getAliveEnemies(battle))).toEqual([unbuilt.id]);
  expect(queryCache.getEntitiesByTag(battle, EntityTags.ENEMY)).toHaveLength(3);

  unbuilt.destroy();
  // No step has passed since the list was filled, so without this call `unbuilt` would still be
  // listed.
  queryCache.clear();
  expect(queryCache.getAliveEnemies(battle)).toEqual([]);
});
