import { type Vec2, v2 } from "#framework";

/** The velocity of one spring, kept from step to step. World units per second. */
export class SmoothDampContext {
  velocityX = 0;
  velocityY = 0;
}

const SHORTEST_SMOOTH_TIME = 0.0001;

/**
 * One step of a critically damped spring from `current` toward `target`. Allocates nothing when `out` is given.
 *
 * @param smoothTime roughly the seconds until the target is reached
 * @param maxSpeed world units per second; 0 for no limit
 * @param out may be `current`
 */
export function smoothDamp2D(
  current: Readonly<Vec2>,
  target: Readonly<Vec2>,
  ctx: SmoothDampContext,
  smoothTime: number,
  dt: number,
  maxSpeed = 0,
  out: Vec2 = v2(),
): Vec2 {
  const time = Math.max(SHORTEST_SMOOTH_TIME, smoothTime);
  const omega = 2 / time;
  const t = omega * dt;
  // A rational approximation of e^-t.
  const decay = 1 / (1 + t + 0.48 * t * t + 0.235 * t * t * t);

  const errorX = current.x - target.x;
  const errorY = current.y - target.y;
  const distance = Math.sqrt(errorX * errorX + errorY * errorY);
  const reach = maxSpeed * time;
  const scale = maxSpeed > 0 && distance > reach ? reach / distance : 1;
  const diffX = errorX * scale;
  const diffY = errorY * scale;

  const pullX = (ctx.velocityX + omega * diffX) * dt;
  const pullY = (ctx.velocityY + omega * diffY) * dt;
  const x = current.x - diffX + (diffX + pullX) * decay;
  const y = current.y - diffY + (diffY + pullY) * decay;

  const overshootsX = errorX * (x - target.x) < 0;
  const overshootsY = errorY * (y - target.y) < 0;
  ctx.velocityX = overshootsX ? 0 : (ctx.velocityX - omega * pullX) * decay;
  ctx.velocityY = overshootsY ? 0 : (ctx.velocityY - omega * pullY) * decay;
  out.x = overshootsX ? target.x : x;
  out.y = overshootsY ? target.y : y;
  return out;
}
