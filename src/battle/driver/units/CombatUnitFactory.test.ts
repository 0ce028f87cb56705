/*
 * Checks how a hero entity is assembled in a started battle world: the values its components end
 * with, and what is left behind when the mount guard refuses. The tests get an entity with a hero
 * id from prepare, await mount, then read the entity's components and the layer's children. The
 * node pool is a shared singleton, so it is emptied after each test.
 */
import { afterEach, expect, test } from "vitest";
import * as world from "#battle/world";
import { BattleAttributeId as Attr, PlayerPrefService } from "#data";
import { Context } from "#framework";
import { startBattleWorld } from "#test/battleWorld";
import { CombatUnitFactory } from "./CombatUnitFactory";

const HERO = 1001;
const ACTIVE_SKILL = 100201;

async function prepare(heroId = HERO) {
  const battle = await startBattleWorld([], { withAssets: true });
  Context.getContainer().register(new PlayerPrefService());
  const entity = battle.createEntity("hero");
  world.acquirePooled(entity, world.HeroIdComponent).heroId = heroId;
  const layer = battle.playerLayerNode;
  const mount = (options: Partial<world.MountOptions> = {}) =>
    CombatUnitFactory.mountPlayerRole({ entity, entityLayer: layer, ...options });
  return { entity, layer, mount };
}

afterEach(() => world.UnitNodePool.getInstance().clear());

test("a hero without a row or attributes gets the defaults, and is assembled only once", async () => {
  const { entity, layer, mount } = await prepare(0);
  await mount({ playerName: "" });
  // The first call left a valid node in NodeComponent, so this one returns before it acquires
  // anything and the name stays. The empty name above is falsy and gives way to the one built from
  // the entity id.
  await mount({ playerName: "again" });
  expect(layer.children.map(({ name }) => name)).toEqual([`Player_${entity.id}`]);
  expect(entity.getComponent(world.HealthComponent)).toMatchObject({ current: 10000, max: 10000 });
  expect(entity.getComponent(world.MovementComponent)!.speed).toBe(200);
  expect(entity.getComponent(world.ColliderComponent)).toMatchObject({ colliderType: "circle", radius: 30 });
  expect(entity.getComponent(world.SpineAnimationComponent)!.skeletonData).not.toBeNull();
});

test("attributes are truncated and bounded, a missing basic attack goes first, and a given look is copied", async () => {
  const { entity, mount } = await prepare();
  // Traced: 1234.9 hp becomes 1234, speed 5 is raised to 10 and the dodge is capped at 1, while
  // 1000.5 attack speed passes unchanged. The attack exceeds the signed 32-bit range, so
  // truncating it with a bitwise operator would change it.
  const values = [
    [Attr.MaxHp, 1234.9],
    [Attr.Attack, 2_889_989_473.5],
    [Attr.AttackSpeed, 1000.5],
    [Attr.MoveSpeed, 5],
    [Attr.DodgePercent, 15000],
  ];
  const attachments = new Map([["slot_clothes", null]]);
  await mount({
    attrList: values.map(([id, val]) => ({ id, val })),
    skillList: [ACTIVE_SKILL, ACTIVE_SKILL, 0],
    appearanceOverride: { skinName: "default", attachments },
  });
  // Emptied after the mount, so the size of 1 below holds only if the component has a map of its
  // own.
  attachments.clear();

  expect(entity.getComponent(world.HealthComponent)!.max).toBe(1234);
  expect(entity.getComponent(world.AttackComponent)).toEqual({ attackPower: 2_889_989_473, attackSpeed: 1000.5 });
  expect(entity.getComponent(world.MovementComponent)!.speed).toBe(10);
  expect(entity.getComponent(world.DefenseComponent)!.dodgeRate).toBe(1);
  const { skillIds, basicSkillId } = entity.getComponent(world.SkillBookComponent)!;
  expect(skillIds).toEqual([basicSkillId, ACTIVE_SKILL]);
  expect(entity.getComponent(world.SpineAnimationComponent)!.attachmentMap.size).toBe(1);
});

// The guard is asked at the start and after the waits for the node, the row, the skills, the rune
// effects, the skeleton and the look, which makes seven.
test.each([1, 2, 3, 4, 5, 6, 7])(
  "stopped at its guard %i, an assembly writes no more and orphans no node",
  async (stop) => {
    const { entity, layer, mount } = await prepare();
    let asked = 0;
    let recordsAtStop = 0;
    await mount({
      canMount: () => {
        if (++asked === stop) recordsAtStop = entity.components.length;
        return asked < stop;
      },
    });
    expect([asked, entity.components.length]).toEqual([stop, recordsAtStop]);
    const node = entity.getComponent(world.NodeComponent)?.node;
    // Stops 2 and 3 destroy the node that was acquired. From 4 on the body is already written, so
    // the node stays with its entity.
    expect(layer.children.map((child) => child === node)).toEqual(stop > 3 ? [true] : []);
  },
);
