import {
  AnimationStateComponent,
  CastIntentComponent,
  clearAnimationResidue,
  MovementComponent,
  NodeComponent,
  resolveUnitLocomotionAnimation,
  SpineAnimationComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { isValid, Skeleton, type SkeletonAnimation } from "#engine";

/** Assumed for an animation that the skeleton lacks. */
const DEFAULT_CAST_DURATION_SEC = 0.8;
const MIN_CAST_DURATION_SEC = 0.12;
const MAX_CAST_DURATION_SEC = 3;
/** Lets the animation's own completion arrive before the timer. */
const CAST_COMPLETE_BUFFER_SEC = 0.05;

function findSkeleton(unit: Entity): Skeleton | null {
  const node = unit.getComponent(NodeComponent)?.node;
  return isValid(node) ? node.findComponent(Skeleton) : null;
}

/** Plays the action at once. Null when the unit has no such animation: its cast then runs on the timer alone. */
export function playCastAction(unit: Entity, actionName: string, timeScale: number): SkeletonAnimation | null {
  const skeleton = findSkeleton(unit);
  const animation = skeleton?.data?.findAnimation(actionName);
  if (!skeleton || !animation) return null;
  const spine = unit.getComponent(SpineAnimationComponent);
  if (spine) {
    spine.loop = false;
    spine.timeScale = timeScale;
    spine.playId++;
  }
  skeleton.timeScale = timeScale;
  skeleton.play(actionName, false);
  return animation;
}

/** The seconds after which a cast closes when no completion of its animation arrives. */
export function getCastDuration(actionName: string, animation: SkeletonAnimation | null, timeScale: number): number {
  if (!actionName) return MIN_CAST_DURATION_SEC;
  const duration = (animation?.duration || DEFAULT_CAST_DURATION_SEC) / timeScale + CAST_COMPLETE_BUFFER_SEC;
  return Math.min(MAX_CAST_DURATION_SEC, Math.max(MIN_CAST_DURATION_SEC, duration));
}

/** Undoes what the interrupted animation has done to the skeleton, such as a sword trail left in the air. */
export function clearInterruptedAction(unit: Entity): void {
  const skeleton = findSkeleton(unit);
  if (skeleton) clearAnimationResidue(skeleton, skeleton.animation);
  restoreNormalSpeed(unit);
}

export function restoreNormalSpeed(unit: Entity): void {
  const spine = unit.getComponent(SpineAnimationComponent);
  if (spine) spine.timeScale = 1;
}

/** Back to standing or running, unless the next cast is already waiting. */
export function resumeLocomotion(unit: Entity): void {
  if (!unit.getComponent(CastIntentComponent)?.hasIntent) {
    const isMoving = unit.getComponent(MovementComponent)?.isMoving ?? false;
    unit.getComponent(AnimationStateComponent)?.requestLocomotion(resolveUnitLocomotionAnimation(isMoving));
  }
  const spine = unit.getComponent(SpineAnimationComponent);
  if (spine) spine.loop = true;
  restoreNormalSpeed(unit);
}

/** Makes the animation system replace whatever still plays. */
export function forceReplay(unit: Entity): void {
  const spine = unit.getComponent(SpineAnimationComponent);
  if (spine) spine.playId++;
}
