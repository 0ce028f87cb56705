import type { Entity } from "#ecs";
import { ColliderComponent, TransformComponent } from "../components/body";
import { isTargetable } from "../entities/unitRules";
import { BattleSystem } from "../IGameSceneFacade";
import { Quadtree, type QuadtreeBox, type QuadtreeItem } from "./Quadtree";

/** Half the body's width; its height plays no part. */
export function getBodyRadius(collider: ColliderComponent): number {
  return Math.max(0, collider.colliderType === "circle" ? collider.radius : collider.width / 2);
}

/** The tree covers at least this much, which keeps its cells in place from frame to frame. */
const DEFAULT_MAP_SIZE = 4096;

/** Rebuilds the scene's spatial index from the targetable units, once per frame. */
export class SpatialIndexSystem extends BattleSystem {
  private readonly bounds: QuadtreeBox = { x: 0, y: 0, w: 0, h: 0 };
  private readonly tree = new Quadtree(this.bounds);
  private readonly items: QuadtreeItem[] = [];

  constructor() {
    super([TransformComponent, ColliderComponent]);
  }

  override process(units: readonly Entity[]): void {
    const { bounds, items, tree, battle } = this;
    bounds.x = bounds.y = 0;
    bounds.w = battle.mapBounds?.width || DEFAULT_MAP_SIZE;
    bounds.h = battle.mapBounds?.height || DEFAULT_MAP_SIZE;

    let count = 0;
    for (let i = 0; i < units.length; i++) {
      if (!isTargetable(units[i]!)) continue;
      items[count] ??= { id: 0, x: 0, y: 0, r: 0, tag: 0 };
      describe(units[i]!, items[count]!);
      growToHold(bounds, items[count++]!);
    }

    tree.reset(bounds);
    for (let i = 0; i < count; i++) tree.insert(items[i]!);
    battle.spatialIndex = tree;
  }
}

function describe(unit: Entity, item: QuadtreeItem): void {
  const { position } = unit.getComponent(TransformComponent)!;
  item.id = unit.id;
  item.x = position.x;
  item.y = position.y;
  item.r = getBodyRadius(unit.getComponent(ColliderComponent)!);
  item.tag = unit.tag;
}

/** Units stand left of the origin and walk beyond any fixed box; a tree that left them out would hide them from skills. */
function growToHold(box: QuadtreeBox, { x, y, r }: QuadtreeItem): void {
  const left = Math.min(box.x, x - r);
  const bottom = Math.min(box.y, y - r);
  box.w = Math.max(box.x + box.w, x + r) - left;
  box.h = Math.max(box.y + box.h, y + r) - bottom;
  box.x = left;
  box.y = bottom;
}
