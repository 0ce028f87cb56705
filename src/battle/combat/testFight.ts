import { onTestFinished, vi } from "vitest";
import { BattleSystemInstaller } from "#battle/driver/BattleSystemInstaller";
import { CombatUnitFactory } from "#battle/driver/units/CombatUnitFactory";
import * as world from "#battle/world";
import { BattleAttributeId as Attr, AudioService, GamePrefService, type Table } from "#data";
import { type Entity, ecsTime, NavAgent } from "#ecs";
import { random } from "#engine";
import { LoggerService } from "#framework";
import { startBattleWorld } from "#test/battleWorld";
import { standIn } from "#test/standIn";
import { SkillConfigManager } from ".";

export interface Fighter {
  /** Besides the basic attack, unless they hold one. */
  skills?: number[];
  /** Values by attribute id, over those of `PLAIN_ATTRIBUTES`. */
  attributes?: Record<number, number>;
}

export const ATTACK = 10000;
export const MAX_HP = 10_000_000;

/** Nothing that changes a hit: damage is attack times factor. */
const PLAIN_ATTRIBUTES = { [Attr.Attack]: ATTACK, [Attr.Defense]: 1, [Attr.MaxHp]: MAX_HP, [Attr.AttackSpeed]: 1000 };
const LIMIT_SEC = 60;

/**
 * A hero against one opponent under monster control, with all systems of a battle, real skeletons and real effects.
 * Both are built like a duellist. A logged warning or error fails the test.
 */
export async function startFight(heroSide: Fighter, foeSide: Fighter = {}, options: FightOptions = {}) {
  const battle = await startBattleWorld([], { ...options, withAssets: true });
  BattleSystemInstaller.install(battle);
  battle.mountPlayerRole = CombatUnitFactory.mountPlayerRole;
  SkillConfigManager.instance.clearCache();
  const complain = (...values: unknown[]) => battle.game.errors.push(new Error(values.join(" ")));
  standIn(LoggerService, { debug() {}, warn: complain, error: complain });
  standIn(AudioService, { async playOneShot() {} });
  standIn(GamePrefService, { gamePrefModel: { isAutoBattleOn: true } });

  async function addFighter(tag: world.EntityTags, x: number, { skills, attributes }: Fighter = {}): Promise<Entity> {
    const entity = battle.createEntity("Fighter");
    const isLocalPlayer = tag === world.EntityTags.PLAYER;
    entity.tag = tag;
    entity.getOrCreateComponent(world.TransformComponent).position.x = x;
    entity.getOrCreateComponent(world.HeroIdComponent).heroId = 1001;
    await battle.mountPlayerRole({
      entity,
      entityLayer: isLocalPlayer ? battle.playerLayerNode : battle.enenyLayerNode,
      isLocalPlayer,
      skillList: skills,
      attrList: Object.entries({ ...PLAIN_ATTRIBUTES, ...attributes }).map(([id, val]) => ({ id: +id, val })),
      equipBaseIds: [],
    });
    if (isLocalPlayer) return entity;
    entity.removeComponent(world.PlayerInputComponent);
    for (const type of MONSTER_RECORDS) entity.getOrCreateComponent<object>(type);
    return entity;
  }

  const hero = await addFighter(world.EntityTags.PLAYER, 0, heroSide);
  const foe = await addFighter(world.EntityTags.ENEMY, 150, foeSide);
  battle.playerEntity = hero;
  const applied = battle.record(world.CombatEvent.DamageApplied);

  /** Runs frames until the condition holds; gives the seconds that passed for `unit`, without its time stops. */
  async function until(condition: () => unknown, unit = hero): Promise<number> {
    let seconds = 0;
    for (let frame = 0; !condition(); frame++) {
      if (frame > LIMIT_SEC * 60) throw new Error(`still false after ${LIMIT_SEC} s: ${condition}`);
      await battle.step();
      seconds += world.BattleTimeStop.getDeltaTime(unit, ecsTime.delta);
    }
    return seconds;
  }

  const hitsOf = (unit: Entity, filter: Partial<world.DamageInfo> = {}) =>
    applied.filter((hit) =>
      Object.entries({ sourceId: unit.id, ...filter }).every(([key, value]) => hit[key as "skillId"] === value),
    );

  return {
    battle,
    hero,
    foe,
    applied,
    until,
    hitsOf,
    addFoe: (x: number) => addFighter(world.EntityTags.ENEMY, x),
    clones: () => battle.entities.filter(world.isUntargetableClone),

    /** The amounts of the unit's next hits that match the filter. */
    async next(count: number, unit: Entity, filter?: Partial<world.DamageInfo>): Promise<number[]> {
      const before = hitsOf(unit, filter).length;
      await until(() => hitsOf(unit, filter).length >= before + count);
      return hitsOf(unit, filter)
        .slice(before, before + count)
        .map((hit) => hit.amountRaw);
    },

    /** Waits for a state, and gives the seconds for which it then holds. */
    async lengthOf(state: () => unknown, unit = hero): Promise<number> {
      await until(state);
      return until(() => !state(), unit);
    },

    /** From now on every random number is this one: chances above it pass, all others fail. */
    fixRandom(value: number): void {
      const next = vi.spyOn(random, "next").mockReturnValue(value);
      onTestFinished(() => next.mockRestore());
    },
  };
}

export type Fight = Awaited<ReturnType<typeof startFight>>;

interface FightOptions {
  seed?: number;
  tables?: Record<string, Table>;
}

const MONSTER_RECORDS = [world.MonsterAIComponent, world.MonsterTerritoryComponent, world.MonsterIdComponent, NavAgent];
