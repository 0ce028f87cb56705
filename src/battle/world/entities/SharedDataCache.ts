/*
 * Spares its readers the way through the scene facade: `refresh` copies the references and the map
 * size into plain fields, which may go stale until it runs again, and `clear` also empties the
 * query cache that it was given.
 */
import type { Entity } from "#ecs";
import type { IGameSceneFacade } from "../IGameSceneFacade";
import type { Quadtree } from "../space/Quadtree";
import type { QueryCache } from "./QueryCache";

/** A copy of the scene's most used references, as they stood at the last `refresh`. */
export class SharedDataCache {
  spatialIndex: Quadtree | null = null;
  localPlayer: Entity | null = null;
  mapWidth = 0;
  mapHeight = 0;

  constructor(readonly queryCache: QueryCache) {}

  refresh(scene: IGameSceneFacade): void {
    this.spatialIndex = scene.spatialIndex;
    this.localPlayer = scene.playerEntity;
    // Without bounds the last known map size stays.
    if (!scene.mapBounds) return;
    this.mapWidth = scene.mapBounds.width;
    this.mapHeight = scene.mapBounds.height;
  }

  clear(): void {
    this.spatialIndex = this.localPlayer = null;
    this.mapWidth = this.mapHeight = 0;
    this.queryCache.clear();
  }
}
