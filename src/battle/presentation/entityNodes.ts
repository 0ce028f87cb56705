import { ColliderComponent, EntityTags, MonsterIdComponent, MonsterType, NodeComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { type GameNode, isValid, type Point } from "#engine";

/** The entity's render node, once it is mounted and until it is destroyed. */
export function nodeOf(entity: Entity): GameNode | null {
  const node = entity.getComponent(NodeComponent)?.node;
  return isValid(node) ? node : null;
}

/** As `nodeOf`, but null while the entity is culled. */
export function activeNodeOf(entity: Entity): GameNode | null {
  const node = nodeOf(entity);
  return node?.active ? node : null;
}

/** The world point of a logical position on a layer. Layers are never rotated. */
export function toWorldPoint(layer: GameNode | null, position: Readonly<Point>, out: Point): Point {
  const valid = isValid(layer);
  out.x = valid ? layer.worldX + position.x * layer.worldScaleX : position.x;
  out.y = valid ? layer.worldY + position.y * layer.worldScaleY : position.y;
  return out;
}

/** The top of the body above the feet; null for a unit without a rectangle or circle collider. */
export function bodyTopOf(entity: Entity): number | null {
  const collider = entity.getComponent(ColliderComponent);
  if (collider?.colliderType === "rect") return collider.offsetY + collider.height / 2;
  return collider?.colliderType === "circle" ? collider.offsetY + collider.radius : null;
}

export function isBoss(entity: Entity): boolean {
  return entity.tag === EntityTags.ENEMY && entity.getComponent(MonsterIdComponent)?.monsterType === MonsterType.Boss;
}
