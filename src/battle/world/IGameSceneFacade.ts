import type { WaveRow } from "#data";
import { type EcsScene, EcsSystem, type Entity } from "#ecs";
import type { Camera, GameNode } from "#engine";
import type { AttributeInput } from "./components/stats";
import type { QueryCache } from "./entities/QueryCache";
import type { Quadtree } from "./space/Quadtree";

/** Monsters chase in a straight line in "sideScroll", along found paths in "normal". */
export type BattleMode = "sideScroll" | "normal";

export interface WalkableBattleMap {
  isWalkableWorld(x: number, y: number): boolean;
  isTranslucentWorld(x: number, y: number): boolean;
}

export type StageStatus = "loading" | "idle" | "fighting" | "all_cleared" | "extra_choice" | "extra_fighting" | "ended";

/** What other systems may ask the stage machine. */
export interface StageMachine {
  readonly status: StageStatus;
  /** -1 before the first wave. */
  readonly currentWaveIndex: number;
  readonly totalWaves: number;
  readonly waveConfigs: readonly WaveRow[];
  readonly isBossWave: boolean;
  readonly isStageExtraRewardPhase: boolean;
  isPlayerBlockedByRoomBoundary(player: Entity, dirX: number): boolean;
  isCurrentWaveEnemy(entity: Entity | null): boolean;
  getAliveCurrentWaveEnemies(): readonly Entity[];
}

/** What a hero-shaped unit is assembled from. */
export interface MountOptions {
  /** With its tag, its transform and its hero id already set. */
  entity: Entity;
  entityLayer: GameNode | null;
  /** Default "Player_" and the entity's id. */
  playerName?: string;
  /** Default false. */
  isLocalPlayer?: boolean;
  attrList?: readonly AttributeInput[];
  /** Default, also for an empty list: the skills of the hero's row. */
  skillList?: readonly number[];
  playerLv?: number;
  equipBaseIds?: readonly number[];
  equipAppearanceIds?: readonly number[];
  skinBaseId?: number;
  /** A ready look, which is copied. */
  appearanceOverride?: { readonly skinName: string; readonly attachments: ReadonlyMap<string, string | null> };
  /** Asked after every wait; the assembly stops as soon as it answers false. */
  canMount?: () => boolean;
  /** Logs the attributes under this label. */
  battleAttrLogLabel?: string;
  /** Default true. */
  enableRuneSpecialEffects?: boolean;
}

/** The battle scene as its systems see it. Nodes are null until the container has loaded, and after the scene's end. */
export interface IGameSceneFacade extends EcsScene {
  readonly queryCache: QueryCache;
  /** Written by `SpatialIndexSystem`; null before its first run. */
  spatialIndex: Quadtree | null;
  readonly playerEntity: Entity | null;
  readonly mainCamera: Camera | null;
  readonly mapLayer: GameNode | null;
  /** Null on a side-scrolling map, which has no end. */
  readonly mapBounds: { readonly width: number; readonly height: number } | null;
  /** Null on a side-scrolling map, which is walkable everywhere. */
  readonly map: WalkableBattleMap | null;
  readonly battleMode: BattleMode;
  readonly floorLayerNode: GameNode | null;
  readonly enenyLayerNode: GameNode | null;
  readonly playerLayerNode: GameNode | null;
  readonly effectLayerNode: GameNode | null;
  readonly txtLayerNode: GameNode | null;
  readonly bossHpbarNode: GameNode | null;
  readonly bossHpbar: GameNode | null;
  readonly waveSpawnSystemRef: StageMachine | null;
  /** Grows at a map switch and at the scene's end. Take it before a wait and compare it afterwards. */
  readonly sceneRuntimeVersion: number;
  /** A duel is running. */
  readonly arenaBattleActive: boolean;
  /** Before a duel's countdown has ended, and after its result. */
  readonly arenaActionLocked: boolean;

  /** The entity exists in this scene, whatever its health. */
  isEntityAlive(entity: Entity | null): boolean;
  mountPlayerRole(options: MountOptions): Promise<void>;
}

export function asGameSceneFacade(scene: EcsScene | null): IGameSceneFacade | null {
  return scene as IGameSceneFacade | null;
}

/** A `canMount` that holds until the next map switch, the scene's end or the entity's. */
export function createMountGuard(scene: IGameSceneFacade, entity: Entity): () => boolean {
  const version = scene.sceneRuntimeVersion;
  return () => scene.sceneRuntimeVersion === version && scene.isEntityAlive(entity);
}

/** A system of the battle scene. */
export abstract class BattleSystem extends EcsSystem {
  /** From `onInitialize` on. */
  protected get battle(): IGameSceneFacade {
    return asGameSceneFacade(this.scene)!;
  }
}
