/*
 * Creates the entities of players and arena enemies and starts their assembly without waiting for
 * it. An entity gets its tag, transform and hero id synchronously; the mount then waits for the
 * container, picks a layer and hands over to the host under a guard. The client id leads to the
 * latest entity, and the entity leads to its mount task. Failures are caught and logged before the
 * task is stored, so a caller waiting on it sees no rejection.
 */
import {
  acquirePooled,
  createMountGuard,
  EntityTags,
  HeroIdComponent,
  type IGameSceneFacade,
  type MountOptions,
  TagComponent,
  TransformComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { logger } from "#framework";
import { longToNumber, type t_scene_obj } from "#protocol";
import { GameSceneCleanup } from "../scene/GameSceneCleanup";

const log = logger("PlayerEntityService");

/**
 * Replaces only an undefined hero id. A 0 in the record passes through, because destructuring
 * defaults do not touch it.
 */
export const DEFAULT_HERO_ID = 1001;

/** What a hero brings into the battle. */
export type HeroLoadout = Pick<
  MountOptions,
  "attrList" | "skillList" | "playerLv" | "equipBaseIds" | "equipAppearanceIds" | "skinBaseId"
>;

interface PlayerEntityHost extends IGameSceneFacade {
  /**
   * Null means there is nothing to wait for; awaiting it merely defers the mount to a microtask.
   */
  readonly containerReady: Promise<void> | null;
}

/** The heroes of one battle scene by client id. A creation returns at once; the unit is assembled afterwards. */
export class PlayerEntityService {
  private readonly networkPlayers = new Map<string, Entity>();
  /**
   * Keyed by entity and held weakly: a task can still be found after its client id has been taken
   * over or removed, and the map alone keeps no entity alive.
   */
  private readonly networkPlayerMountTasks = new WeakMap<Entity, Promise<void>>();

  /** @param onArenaEnemyMounted also follows an assembly that was stopped */
  constructor(
    private readonly host: PlayerEntityHost,
    private readonly onArenaEnemyMounted: (entity: Entity) => void,
  ) {}

  /** An entity that had this client id before is forgotten, not destroyed. */
  createNetworkPlayer(
    clientId: string,
    heroId: number,
    playerName: string,
    isLocalPlayer = true,
    loadout: HeroLoadout = {},
  ): Entity {
    const entity = this.createHero(`NetworkPlayer_${clientId}`, clientId, EntityTags.PLAYER, heroId);
    acquirePooled(entity, TagComponent).add(isLocalPlayer ? "Player" : "NetworkPlayer");
    // Without a label logBattleAttributes prints nothing, so other players' attributes stay out of
    // the log.
    const battleAttrLogLabel = isLocalPlayer ? "Player" : undefined;
    // The caught promise is the one stored. Nobody has to await it, and without the catch a failed
    // mount would be an unhandled rejection.
    const task = this.mount(entity, { ...loadout, playerName, isLocalPlayer, battleAttrLogLabel }).catch((error) =>
      log.warn("mount player role failed:", `clientId=${clientId}`, error),
    );
    this.networkPlayerMountTasks.set(entity, task);
    return entity;
  }

  createLocalPlayer(clientId: string, record: t_scene_obj = {}): Entity {
    const { base_hero_id = DEFAULT_HERO_ID, name = "Player" } = record;
    return this.createNetworkPlayer(clientId, base_hero_id, name, true, loadoutOf(record));
  }

  createArenaEnemyPlayer(record: t_scene_obj = {}): Entity {
    const { id, base_hero_id = DEFAULT_HERO_ID, name = "Enemy" } = record;
    // An id of 42 gives arena_enemy_42, while 0 gives arena_enemy_target. Two enemies without a
    // usable id share that key, and the second takes the first one's place in the map.
    const clientId = `arena_enemy_${longToNumber(id) || "target"}`;
    const entity = this.createHero(`ArenaEnemyPlayer_${clientId}`, clientId, EntityTags.ENEMY, base_hero_id);
    const roles = acquirePooled(entity, TagComponent);
    roles.add("Enemy");
    roles.add("ArenaEnemy");
    // isLocalPlayer is left undefined, which addIdentity and addAttack treat as not local. The
    // callback is skipped when the mount throws, and an error thrown by the callback itself ends
    // in the same log line.
    const task = this.mount(entity, { ...loadoutOf(record), playerName: name, battleAttrLogLabel: "ArenaEnemy" })
      .then(() => this.onArenaEnemyMounted(entity))
      .catch((error) => log.warn("mount arena enemy player failed:", error));
    this.networkPlayerMountTasks.set(entity, task);
    return entity;
  }

  /** Resolves when the entity's assembly has ended, however it went. */
  getMountTask(entity: Entity | null): Promise<void> {
    // Null, or an entity that was not created here, counts as finished.
    return (entity && this.networkPlayerMountTasks.get(entity)) ?? Promise.resolve();
  }

  /** The entity may have been destroyed since. */
  getNetworkPlayer(clientId: string): Entity | null {
    return this.networkPlayers.get(clientId) ?? null;
  }

  /**
   * An unknown client id changes nothing.
   */
  removeNetworkPlayer(clientId: string): void {
    const entity = this.networkPlayers.get(clientId);
    if (entity) GameSceneCleanup.destroyEntityWithNode(entity);
    this.networkPlayers.delete(clientId);
  }

  /** Forgets every player; the entities are not touched. */
  clear(): void {
    this.networkPlayers.clear();
  }

  private createHero(name: string, clientId: string, tag: EntityTags, heroId: number): Entity {
    const entity = this.host.createEntity(name);
    entity.tag = tag;
    acquirePooled(entity, TransformComponent);
    acquirePooled(entity, HeroIdComponent).heroId = heroId;
    this.networkPlayers.set(clientId, entity);
    return entity;
  }

  private async mount(entity: Entity, options: Omit<MountOptions, "entity" | "entityLayer">): Promise<void> {
    const { host } = this;
    const canMount = createMountGuard(host, entity);
    await host.containerReady;
    // Looked up after the wait, so layers put in place in the meantime are the ones used. The tag
    // decides, so it has to be set before mount is called.
    const entityLayer = entity.tag === EntityTags.ENEMY ? host.enenyLayerNode : host.playerLayerNode;
    // The spread comes first, so the entity, layer and guard chosen here prevail.
    await host.mountPlayerRole({ ...options, entity, entityLayer, canMount });
  }
}

/**
 * skinBaseId is not filled in. A record without either equipment list thus gives buildAppearance
 * nothing to build from, and it turns to the player's current look or the default one.
 */
function loadoutOf(record: t_scene_obj): HeroLoadout {
  return {
    attrList: record.attr_list,
    skillList: record.skill_list,
    playerLv: record.lv,
    equipBaseIds: record.equip_base_ids,
    equipAppearanceIds: record.equip_appearance_ids,
  };
}
