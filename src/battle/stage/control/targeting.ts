import { SkillConfigManager } from "#battle/combat";
import {
  distanceSquaredByFoot,
  EntityTags,
  isPlayerSide,
  isTargetable,
  SkillBookComponent,
  type SkillData,
  TagComponent,
  TransformComponent,
} from "#battle/world";
import type { Entity } from "#ecs";

// Whom the hero and the hero's clones fight. All of it is hot.

const MIN_SEARCH_RADIUS = 500;

/** The local hero and its clones; not other players, and not the opponent of a duel. */
export function isDrivenUnit(unit: Entity): boolean {
  return isPlayerSide(unit) && unit.getComponent(TagComponent)?.has("Player") === true;
}

export function isSelectableEnemy(entity: Entity | null): entity is Entity {
  if (!entity || entity.tag !== EntityTags.ENEMY) return false;
  return isTargetable(entity) && entity.getComponent(TransformComponent) !== null;
}

/** Null while its row is being loaded, and for a unit without one. */
export function basicSkillOf(unit: Entity): SkillData | null {
  const skillId = unit.getComponent(SkillBookComponent)?.basicSkillId ?? 0;
  return skillId > 0 ? SkillConfigManager.instance.getOrPreload(skillId) : null;
}

export function searchRadiusOf(unit: Entity): number {
  return Math.max(basicSkillOf(unit)?.range ?? 0, MIN_SEARCH_RADIUS);
}

/** By the distance of their feet; of equals the first. */
export function findNearestEnemy(unit: Entity, candidates: readonly Entity[], radius: number): Entity | null {
  let nearest: Entity | null = null;
  let nearestSquared = radius * radius;
  for (let i = 0; i < candidates.length; i++) {
    const candidate = candidates[i];
    if (!isSelectableEnemy(candidate)) continue;
    const squared = distanceSquaredByFoot(unit, candidate);
    if (nearest ? squared >= nearestSquared : squared > nearestSquared) continue;
    nearest = candidate;
    nearestSquared = squared;
  }
  return nearest;
}
