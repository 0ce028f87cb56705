/** Below these the content is at rest: units per second, and units. */
const SLOWEST = 10;
const NEAR = 0.5;
/** How hard the edge pulls a content back; about 0.4 s until it lies still. */
const PULL = 14;
/** The fraction of a drag that the content follows beyond its edge. */
const GIVE = 0.5;
/** The finger's velocity is averaged over about this time. */
const MEMORY_SEC = 0.05;
const FASTEST = 6000;

/** One direction of a scrolled content: how it follows a finger, glides on and comes back from beyond its edge. */
export class ScrollAxis {
  speed = 0;
  private moved = 0;
  private measured = false;

  grab(): void {
    this.speed = 0;
    this.moved = 0;
    this.measured = false;
  }

  /** The new offset when the finger moves by `step`. */
  follow(offset: number, step: number, max: number, size: number, bounce: boolean): number {
    const beyond = offset < 0 ? -offset : Math.max(0, offset - max);
    const outward = step < 0 ? offset <= 0 : offset >= max;
    let next = offset + step;
    if (!bounce) next = Math.max(Math.min(0, offset), Math.min(Math.max(max, offset), next));
    else if (outward) next = offset + step * GIVE * Math.max(0, 1 - (2 * beyond) / size);
    this.moved += next - offset;
    return next;
  }

  /** Samples the finger's velocity, once a frame. */
  measure(dt: number): void {
    if (!this.measured && this.moved === 0) return;
    const present = this.moved / dt;
    const ratio = this.measured ? 1 - Math.exp(-dt / MEMORY_SEC) : 1;
    this.speed = Math.max(-FASTEST, Math.min(FASTEST, this.speed + (present - this.speed) * ratio));
    this.moved = 0;
    this.measured = true;
  }

  /** True when the finger has moved since the last sample. */
  get unmeasured(): boolean {
    return this.moved !== 0;
  }

  /** The new offset after inertia and bounce. */
  glide(offset: number, max: number, brake: number, bounce: boolean, dt: number): number {
    const edge = Math.max(0, Math.min(max, offset));
    const leaving = (offset <= 0 && this.speed < 0) || (offset >= max && this.speed > 0);
    if (offset !== edge || leaving) return bounce ? this.comeBack(offset, edge, dt) : this.rest(edge);
    const kept = Math.max(0, 1 - brake) ** dt;
    const next = offset + (this.speed * (1 + kept) * dt) / 2;
    this.speed *= kept;
    if (Math.abs(this.speed) < SLOWEST) this.speed = 0;
    return Math.max(0, Math.min(max, next));
  }

  /** A critically damped spring, solved exactly for any frame time. */
  private comeBack(offset: number, edge: number, dt: number): number {
    const beyond = offset - edge;
    const force = this.speed + PULL * beyond;
    const fade = Math.exp(-PULL * dt);
    const next = (beyond + force * dt) * fade;
    this.speed = (this.speed - PULL * force * dt) * fade;
    if (Math.abs(next) < NEAR && Math.abs(this.speed) < SLOWEST) return this.rest(edge);
    return edge + next;
  }

  private rest(edge: number): number {
    this.speed = 0;
    return edge;
  }
}
