/** A plain pair of numbers. Hot code passes `out`, which may be one of the inputs, so that nothing is allocated. */
export interface Vec2 {
  x: number;
  y: number;
}

export function v2(x = 0, y = 0): Vec2 {
  return { x, y };
}

export function v2Set(out: Vec2, x = 0, y = 0): Vec2 {
  out.x = x;
  out.y = y;
  return out;
}

export function v2Copy(a: Readonly<Vec2>, out: Vec2 = v2()): Vec2 {
  return v2Set(out, a.x, a.y);
}

export function v2Add(a: Readonly<Vec2>, b: Readonly<Vec2>, out: Vec2 = v2()): Vec2 {
  return v2Set(out, a.x + b.x, a.y + b.y);
}

export function v2Sub(a: Readonly<Vec2>, b: Readonly<Vec2>, out: Vec2 = v2()): Vec2 {
  return v2Set(out, a.x - b.x, a.y - b.y);
}

export function v2Mul(a: Readonly<Vec2>, s: number, out: Vec2 = v2()): Vec2 {
  return v2Set(out, a.x * s, a.y * s);
}

export function v2LenSqr(a: Readonly<Vec2>): number {
  return a.x * a.x + a.y * a.y;
}

export function v2Len(a: Readonly<Vec2>): number {
  return Math.sqrt(v2LenSqr(a));
}

/** The zero vector stays zero. */
export function v2Normalize(a: Readonly<Vec2>, out: Vec2 = v2()): Vec2 {
  const lenSqr = v2LenSqr(a);
  if (lenSqr <= 0) return v2Set(out, 0, 0);
  return v2Mul(a, 1 / Math.sqrt(lenSqr), out);
}

export function v2DistSqr(a: Readonly<Vec2>, b: Readonly<Vec2>): number {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  return dx * dx + dy * dy;
}

/** Tests the lower bound first, unlike `GameUtil.clamp`: with crossed bounds low values give `min`. */
export function clamp(v: number, min: number, max: number): number {
  if (v < min) return min;
  return Math.min(v, max);
}

/** The same number from 0 to below 1 for the same whole numbers on every device, for decisions that must agree. */
export function rand01(aId: number, bId: number, frame: number, salt: number): number {
  // Products of doubles cut to 32 bits, not 32-bit products: `Math.imul` would give other numbers.
  let x = (aId * 73856093) ^ (bId * 19349663) ^ (frame * 83492791) ^ (salt * 2654435761);
  x ^= x << 13;
  x ^= x >>> 17;
  x ^= x << 5;
  return (x >>> 0) / 4294967296;
}
