import { SkillConfigManager } from "#battle/combat";
import {
  type AnimationRequest,
  type AnimationStateComponent,
  CastStateComponent,
  isDeathLocked,
  isUnitCastAnimation,
  MovementComponent,
  resolveUnitLocomotionAnimation,
  UnitAnimationName,
} from "#battle/world";
import type { Entity } from "#ecs";

/** Turns what a unit is doing into requests and takes the one of highest priority. Empties the unit's queue. */
export function collectAnimationRequest(entity: Entity, state: AnimationStateComponent): Readonly<AnimationRequest> {
  if (isDeathLocked(entity) || state.state === UnitAnimationName.Died) {
    state.requestDeath();
  } else {
    state.requestCast(resolveCastAnimationName(state.state, entity.getComponent(CastStateComponent)));
    state.requestLocomotion(resolveUnitLocomotionAnimation(entity.getComponent(MovementComponent)?.isMoving ?? false));
  }
  return state.consumeHighestRequest()!;
}

/** "" without a running cast, and while the row of its skill is not loaded. */
function resolveCastAnimationName(stateName: string, cast: CastStateComponent | null): string {
  if (!cast || cast.phase === "Idle" || cast.skillId <= 0) return "";
  if (cast.actionName) return cast.actionName;
  const actions: readonly string[] | undefined = SkillConfigManager.instance.getSkillDataSync(
    cast.skillId,
  )?.actionNames;
  return actions?.includes(stateName) ? stateName : (actions?.[0] ?? "");
}

export function resolveAnimationLoop(name: string, byDefault: boolean): boolean {
  if (name === UnitAnimationName.Idle || name === UnitAnimationName.Run) return true;
  return name === UnitAnimationName.Died || isUnitCastAnimation(name) ? false : byDefault;
}
