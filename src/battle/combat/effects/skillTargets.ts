import {
  CastStateComponent,
  distanceSquaredByFoot,
  EntityTags,
  HealthComponent,
  type IGameSceneFacade,
  isPlayerSide,
  type QuadtreeItem,
  TargetComponent,
  TargetType,
  TransformComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { Aabb, getBodyHalfWidth, getBodyHeight, getFacingX } from "../damage/bodyGeometry";
import { CombatAPI, isHittable } from "../damage/CombatAPI";
import type { SkillUse } from "./SkillUse";

/** Shared by all queries: it is read to its end before any hit is applied. */
const spatialQueryBuf: QuadtreeItem[] = [];

/** The tag of the units that a caster's skills strike. */
export function getHostileTag(caster: Entity): number {
  return isPlayerSide(caster) ? EntityTags.ENEMY : EntityTags.PLAYER;
}

/** The list of this frame: it still holds units that have died since. */
export function getAliveHostiles(scene: IGameSceneFacade, hostileTag: number): readonly Entity[] {
  const { queryCache } = scene;
  return hostileTag === EntityTags.ENEMY ? queryCache.getAliveEnemies(scene) : queryCache.getAlivePlayers(scene);
}

/** The target of the running cast, else the unit's own; null when it is gone or dead. */
export function resolveTarget({ scene, caster }: SkillUse): Entity | null {
  const id =
    caster.getComponent(CastStateComponent)?.targetEntityId || caster.getComponent(TargetComponent)?.targetEntityId;
  const target = id ? scene.findEntityById(id) : null;
  return target?.getComponent(HealthComponent)?.isAlive() === false ? null : target;
}

export function collectSingleTarget(use: SkillUse): Entity[] {
  const target = resolveTarget(use);
  return target ? [target] : [];
}

/** The living opponents whose bodies come within `radius` of the caster's. */
export function collectTargetsInCircle({ scene, caster }: SkillUse, radius: number): Entity[] {
  const position = caster.getComponent(TransformComponent)?.position;
  if (!position) return [];
  const tag = getHostileTag(caster);
  const reach = Math.max(1, radius) + getBodyHalfWidth(caster);
  const isInReach = (unit: Entity) =>
    isHittable(unit) && distanceSquaredByFoot(caster, unit) <= (reach + getBodyHalfWidth(unit)) ** 2;
  const targets = collectCandidates(scene, tag, position.x, position.y, reach, []).filter(isInReach);
  return targets.length > 0 ? targets : getAliveHostiles(scene, tag).filter(isInReach);
}

/** A basic attack without an effect: on its target at any distance, or on all who stand in front of the caster. */
export function resolveMeleeHit(use: SkillUse): void {
  const { scene, caster, skill } = use;
  if (!caster.getComponent(TransformComponent)) return;
  const targets = skill.targetType === TargetType.SINGLE ? collectSingleTarget(use) : collectTargetsInMeleeBox(use);
  const tag = getHostileTag(caster);
  for (const target of targets) if (target.tag === tag) CombatAPI.applyHit(scene, caster, target, skill);
}

function collectTargetsInMeleeBox({ scene, caster, skill }: SkillUse): Entity[] {
  const { x, y } = caster.getComponent(TransformComponent)!.position;
  const facing = getFacingX(caster);
  const front = x + facing * getBodyHalfWidth(caster);
  const box = new Aabb().set(front, y, front + facing * skill.range, y + Math.max(getBodyHeight(caster), 2));
  return collectCandidatesAround(scene, getHostileTag(caster), box, []).filter((unit) => {
    const foot = unit.getComponent(TransformComponent)?.position;
    return foot !== undefined && box.contains(foot.x, foot.y);
  });
}

/** Hot. `collectCandidates` for the circle through the corners of a box. */
export function collectCandidatesAround(
  scene: IGameSceneFacade,
  tag: number,
  box: Aabb,
  out: Entity[],
): readonly Entity[] {
  const halfWidth = (box.maxX - box.minX) / 2;
  const halfHeight = (box.maxY - box.minY) / 2;
  const radius = Math.sqrt(halfWidth * halfWidth + halfHeight * halfHeight);
  return collectCandidates(scene, tag, box.minX + halfWidth, box.minY + halfHeight, radius, out);
}

/** Hot. The units of a side that the spatial index finds in a circle, in `out`; without an index, the side's own list. */
function collectCandidates(
  scene: IGameSceneFacade,
  tag: number,
  x: number,
  y: number,
  radius: number,
  out: Entity[],
): readonly Entity[] {
  if (!scene.spatialIndex) return getAliveHostiles(scene, tag);
  scene.queryCache.queryCircleByTag(scene.spatialIndex, x, y, radius, tag, spatialQueryBuf);
  let count = 0;
  for (let i = 0; i < spatialQueryBuf.length; i++) {
    const unit = scene.findEntityById(spatialQueryBuf[i]!.id);
    if (unit) out[count++] = unit;
  }
  out.length = count;
  return out;
}
