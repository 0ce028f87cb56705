import {
  AnimationStateComponent,
  faceDirection,
  isUnitDiedAnimation,
  isUnitHitAnimation,
  MovementComponent,
  PlayerInputComponent,
  SpineAnimationComponent,
  type TransformComponent,
  UnitAnimationName,
} from "#battle/world";
import type { Entity } from "#ecs";
import type { Point } from "#engine";

// How heroes and monsters are told to walk and to stand. All of it is hot.

/** Shorter distances and directions count as none. */
export const EPSILON = 0.001;
/** For a unit that has no speed of its own. */
export const FALLBACK_SPEED = 160;

export function halt(unit: Entity): void {
  const movement = unit.getComponent(MovementComponent);
  if (!movement) return;
  movement.stop();
  movement.direction.x = movement.direction.y = 0;
}

/** Halts a hero and lets go of its input, so that it stays where it is. */
export function stopMovement(hero: Entity): void {
  halt(hero);
  const input = hero.getComponent(PlayerInputComponent);
  if (!input) return;
  input.isMoving = false;
  input.moveDir.x = input.moveDir.y = 0;
}

/** @param direction of unit length */
export function walk(movement: MovementComponent, direction: Readonly<Point>): void {
  if (movement.speed <= 0) movement.speed = FALLBACK_SPEED;
  movement.direction.x = direction.x;
  movement.direction.y = direction.y;
  movement.velocity.x = direction.x * movement.speed;
  movement.velocity.y = direction.y * movement.speed;
  movement.isMoving = true;
}

/** Writes the unit vector from one point to another into `out`; false when the two coincide. */
export function directionBetween(from: Readonly<Point>, to: Readonly<Point>, out: Point): boolean {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const length = Math.sqrt(dx * dx + dy * dy);
  if (length < EPSILON) return false;
  out.x = dx / length;
  out.y = dy / length;
  return true;
}

/** Turns a unit, unless the direction has no side. */
export function faceAlong(transform: TransformComponent | null, directionX: number): void {
  if (transform && Math.abs(directionX) > EPSILON) faceDirection(transform, directionX);
}

/** Plays "idle" or "run" in a loop, whatever the unit shows now. */
export function loopAnimation(unit: Entity, state: string): void {
  unit.getComponent(AnimationStateComponent)?.requestLocomotion(state);
  const spine = unit.getComponent(SpineAnimationComponent);
  if (spine) spine.loop = true;
}

/** Changes to "idle" or "run", but never cuts a flinch or a death short. */
export function changeLocomotion(unit: Entity, state: string): void {
  const current = unit.getComponent(AnimationStateComponent)?.state ?? state;
  if (current !== state && !isUnitDiedAnimation(current) && !isUnitHitAnimation(current)) loopAnimation(unit, state);
}

export function endRunAnimation(unit: Entity): void {
  if (unit.getComponent(AnimationStateComponent)?.state === UnitAnimationName.Run) {
    loopAnimation(unit, UnitAnimationName.Idle);
  }
}
