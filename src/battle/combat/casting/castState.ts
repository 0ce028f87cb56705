import { type CastIntentComponent, type CastStateComponent, isAlive, isDeathLocked } from "#battle/world";
import type { Entity } from "#ecs";

/** Neither gone, nor dead, nor playing out its death. */
export function canAct(unit: Entity | null): boolean {
  return isAlive(unit) && !isDeathLocked(unit);
}

/** An active or passive skill is waiting to be cast. */
export function isSkillRequested(intent: CastIntentComponent): boolean {
  return intent.hasIntent && intent.slot !== "basic";
}

/** An active or passive skill is waiting or under way. Unlike a basic attack, it gives way to no other. */
export function isBusyWithSkill(cast: CastStateComponent, intent: CastIntentComponent): boolean {
  return isSkillRequested(intent) || (cast.phase === "Casting" && cast.slot !== "basic");
}
