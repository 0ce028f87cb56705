/*
 * Works out the space that units take up and how far apart they are. Transform and collider give
 * an axis-aligned box, and distances and range checks run between the nearest edges of two such
 * boxes. A unit without a collider shrinks to a point, and one without a position is infinitely
 * far away. Facing is found here too, from the horizontal scale first and from the positions
 * second.
 */
import { ColliderComponent, getBodyRadius, TransformComponent } from "#battle/world";
import type { Entity } from "#ecs";

/** An axis-aligned box in battle coordinates, y upward. */
export class Aabb {
  minX = 0;
  maxX = 0;
  minY = 0;
  maxY = 0;

  /** From two opposite corners, in any order. */
  set(x1: number, y1: number, x2: number, y2: number): this {
    this.minX = Math.min(x1, x2);
    this.maxX = Math.max(x1, x2);
    this.minY = Math.min(y1, y2);
    this.maxY = Math.max(y1, y2);
    return this;
  }

  /** Touching counts. */
  overlaps(other: Aabb): boolean {
    return this.minX <= other.maxX && other.minX <= this.maxX && this.minY <= other.maxY && other.minY <= this.maxY;
  }

  contains(x: number, y: number): boolean {
    return x >= this.minX && x <= this.maxX && y >= this.minY && y <= this.maxY;
  }
}

/** A horizontal scale smaller than this says nothing about the facing. */
const MIN_FACING_SCALE = 0.0001;

/**
 * Scratch boxes for getBodyEdgeDistanceSquared, which fills and reads them within one call, so
 * that measuring makes no new objects.
 */
const boxA = new Aabb();
const boxB = new Aabb();

/** +1 to the right, -1 to the left. */
export function getFacingX(attacker: Entity, target: Entity | null = null): 1 | -1 {
  const transform = attacker.getComponent(TransformComponent);
  if (!transform) return 1;
  if (Math.abs(transform.scale.x) > MIN_FACING_SCALE) return transform.scale.x >= 0 ? 1 : -1;
  const targetPosition = target?.getComponent(TransformComponent)?.position;
  // A missing target, or one at the same x, counts as being on the right.
  return targetPosition && targetPosition.x < transform.position.x ? -1 : 1;
}

/** Null without a position; a mere point without a collider. */
export function getBodyAabb(entity: Entity, out = new Aabb()): Aabb | null {
  const position = entity.getComponent(TransformComponent)?.position;
  if (!position) return null;
  const collider = entity.getComponent(ColliderComponent);
  if (!collider) return out.set(position.x, position.y, position.x, position.y);
  const x = position.x + collider.offsetX;
  const y = position.y + collider.offsetY;
  const halfWidth = getHalfExtent(collider, collider.width);
  const halfHeight = getHalfExtent(collider, collider.height);
  return out.set(x - halfWidth, y - halfHeight, x + halfWidth, y + halfHeight);
}

function getHalfExtent({ colliderType, radius, outerRadius }: ColliderComponent, size: number): number {
  if (colliderType === "circle") return Math.max(0, radius);
  // An outerRadius of 0 falls back on radius. A sector gets the box of its full circle.
  if (colliderType === "ring" || colliderType === "sector") return Math.max(0, outerRadius || radius);
  return Math.max(0, size) / 2;
}

/** Hot. 0 for bodies that touch or overlap; infinite when either has no position. */
export function getBodyEdgeDistanceSquared(a: Entity, b: Entity): number {
  if (!getBodyAabb(a, boxA) || !getBodyAabb(b, boxB)) return Number.POSITIVE_INFINITY;
  // At most one of the two gaps is positive: with A from 0 to 10 and B from 13 to 20 they are 3
  // and -20, so dx is 3.
  const dx = Math.max(0, boxB.minX - boxA.maxX, boxA.minX - boxB.maxX);
  const dy = Math.max(0, boxB.minY - boxA.maxY, boxA.minY - boxB.maxY);
  return dx * dx + dy * dy;
}

/** A range of 0 means touching. */
export function isBodyEdgeWithinRange(a: Entity, b: Entity, range: number): boolean {
  // Squares are compared to spare a root; without the sign check a range of -50 would pass as 50.
  return range >= 0 && getBodyEdgeDistanceSquared(a, b) <= range * range;
}

export function getBodyHalfWidth(entity: Entity): number {
  const collider = entity.getComponent(ColliderComponent);
  return collider ? getBodyRadius(collider) : 0;
}

export function getBodyHeight(entity: Entity): number {
  const collider = entity.getComponent(ColliderComponent);
  if (!collider) return 0;
  return Math.max(0, collider.colliderType === "circle" ? 2 * collider.radius : collider.height);
}
