import { type EcsScene, type Entity, ecsTime } from "#ecs";
import type { Quadtree, QuadtreeItem } from "../space/Quadtree";
import { EntityTags } from "./EntityTags";
import { isTargetable } from "./unitRules";

/** The entities that pass a test, as they stood at the first question of a frame. */
class FrameList {
  private readonly entities: Entity[] = [];
  private frame = -1;

  constructor(private readonly accepts: (entity: Entity) => boolean) {}

  of(scene: EcsScene): readonly Entity[] {
    if (this.frame === ecsTime.frames) return this.entities;
    this.frame = ecsTime.frames;
    const all = scene.entities;
    let count = 0;
    for (let i = 0; i < all.length; i++) if (this.accepts(all[i]!)) this.entities[count++] = all[i]!;
    this.entities.length = count;
    return this.entities;
  }

  clear(): void {
    this.entities.length = 0;
    this.frame = -1;
  }
}

/**
 * Answers what many systems ask in each frame. Every caller gets the same list: keep none, and test an entity's health
 * before acting on it, since it may have died or gone since the list was filled.
 */
export class QueryCache {
  private readonly aliveEnemies = new FrameList((entity) => entity.tag === EntityTags.ENEMY && isTargetable(entity));
  private readonly alivePlayers = new FrameList((entity) => entity.tag === EntityTags.PLAYER && isTargetable(entity));
  private readonly byTag = new Map<number, FrameList>();

  getAliveEnemies(scene: EcsScene): readonly Entity[] {
    // Both lists describe the same moment.
    this.alivePlayers.of(scene);
    return this.aliveEnemies.of(scene);
  }

  getAlivePlayers(scene: EcsScene): readonly Entity[] {
    this.aliveEnemies.of(scene);
    return this.alivePlayers.of(scene);
  }

  /** Alive or dead. */
  getEntitiesByTag(scene: EcsScene, tag: number): readonly Entity[] {
    return (this.byTag.get(tag) ?? this.addTagList(tag)).of(scene);
  }

  /** Fills `out` with the index items of one tag that meet the circle; leaves it empty without an index. */
  queryCircleByTag(
    spatialIndex: Quadtree | null,
    x: number,
    y: number,
    radius: number,
    tag: number,
    out: QuadtreeItem[] = [],
  ): QuadtreeItem[] {
    if (spatialIndex) spatialIndex.fillWithTag(x, y, radius, tag, out);
    else out.length = 0;
    return out;
  }

  clear(): void {
    this.aliveEnemies.clear();
    this.alivePlayers.clear();
    this.byTag.clear();
  }

  private addTagList(tag: number): FrameList {
    const list = new FrameList((entity) => entity.tag === tag);
    this.byTag.set(tag, list);
    return list;
  }
}
