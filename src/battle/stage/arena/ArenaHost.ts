import type { Entity } from "#ecs";
import type { UIKey } from "#framework";
import type { s2c_arena_challenge } from "#protocol";
import type { ArenaHudLabels } from "../hud/BattleHudController";

/** All that a duel needs of the battle scene. */
export interface ArenaHost {
  /** Changes when the scene unloads or switches maps. */
  getSceneVersion(): number;
  getContainerReady(): Promise<unknown> | null;
  getMapReady(): Promise<unknown> | null;
  getArenaHudLabels(): ArenaHudLabels;
  getArenaNodeActive(): boolean;
  getPlayerEntity(): Entity | null;
  getArenaEnemyEntity(): Entity | null;
  isEntityAlive(entity: Entity): boolean;
  /** These three and `openBattleControlView` never reject. */
  showBattleTransition(): Promise<void>;
  hideBattleTransition(): Promise<void>;
  waitBattleTransitionMinDuration(startMs: number): Promise<void>;
  closeBattleEntryViews(viewKeys: readonly UIKey[]): void;
  openBattleControlView(): Promise<void>;
  /** Switches the HUD to the arena and starts building the map. */
  initArenaScene(areaId: number): void;
  /** Resolves when both duellists stand face to face. */
  createArenaPlayers(data: s2c_arena_challenge, sceneVersion: number): Promise<void>;
  /** While paused, the world stands still and only `updateArenaBattle` is called. */
  setBattleUpdatePaused(paused: boolean): void;
  setArenaEnemyDormant(dormant: boolean): void;
  syncArenaCameraToArenaCenter(): void;
  /** The entry has failed: closes the transition, leaves the battle and leads back to the arena screen. */
  abandonEntry(): void;
}
