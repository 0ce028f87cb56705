import type { EcsScene, Entity } from "#ecs";
import { v2DistSqr } from "#framework";
import { TransformComponent } from "../components/body";
import { MonsterAIComponent } from "../components/monster";
import { HealthComponent } from "../components/stats";
import { StatusEffectComponent, StatusEffectType } from "../components/status";
import { DeathLockComponent, SummonedCloneLifetimeComponent } from "../components/unit";
import { EntityTags } from "./EntityTags";

// The questions that every system asks about a unit. All are hot.

/** False for a missing or destroyed entity. A unit that has no health record yet counts as alive. */
export function isAlive(entity: Entity | null): entity is Entity {
  if (!entity || entity.isDestroyed) return false;
  return entity.getComponent(HealthComponent)?.isAlive() ?? true;
}

export function isDeathLocked(entity: Entity): boolean {
  return entity.getComponent(DeathLockComponent)?.locked ?? false;
}

export function isStunned(entity: Entity): boolean {
  return entity.getComponent(StatusEffectComponent)?.hasEffectType(StatusEffectType.STUN) ?? false;
}

export function isDormant(entity: Entity): boolean {
  return entity.getComponent(MonsterAIComponent)?.dormant ?? false;
}

export function isPlayerSide(entity: Entity): boolean {
  return entity.tag === EntityTags.PLAYER || entity.tag === EntityTags.SUMMON;
}

/** Clones fight, but are never hit or chosen as a target. */
export function isUntargetableClone(entity: Entity | null): boolean {
  return entity !== null && entity.getComponent(SummonedCloneLifetimeComponent) !== null;
}

/** Answers only the clone question: callers test existence and health themselves. */
export function canReceiveHit(entity: Entity | null): boolean {
  return !isUntargetableClone(entity);
}

/** A living player or a living, awake enemy; never a clone. */
export function isTargetable(entity: Entity): boolean {
  const fights = entity.tag === EntityTags.PLAYER || (entity.tag === EntityTags.ENEMY && !isDormant(entity));
  return fights && isAlive(entity) && !isUntargetableClone(entity);
}

export function getFootY(entity: Entity): number {
  return entity.getComponent(TransformComponent)?.position.y ?? 0;
}

/** Infinite when either has no transform. */
export function distanceSquaredByFoot(a: Entity, b: Entity): number {
  const from = a.getComponent(TransformComponent);
  const to = b.getComponent(TransformComponent);
  return from && to ? v2DistSqr(from.position, to.position) : Number.POSITIVE_INFINITY;
}

/** Turns a unit to the right for a positive direction, else to the left. Its size stays. */
export function faceDirection(transform: TransformComponent, directionX: number): void {
  const size = Math.abs(transform.scale.x) || 1;
  transform.scale.x = directionX > 0 ? size : -size;
}

/** The entity of an id, without a look-up while the cached one still is that entity. */
export function resolveCachedEntity(scene: EcsScene, id: number, cached: Entity | null): Entity | null {
  return cached && cached.id === id && !cached.isDestroyed ? cached : scene.findEntityById(id);
}
