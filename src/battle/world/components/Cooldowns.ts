/** Seconds left by skill id. A skill that is ready has no entry. */
export class Cooldowns {
  /** Parallel arrays of which `count` places are in use: unlike a `Map`, they count down without allocating. */
  private readonly skillIds: number[] = [];
  private readonly secondsLeft: number[] = [];
  private count = 0;

  get size(): number {
    return this.count;
  }

  /** Hot. 0 when the skill is ready. */
  get(skillId: number): number {
    const index = this.indexOf(skillId);
    return index < 0 ? 0 : this.secondsLeft[index]!;
  }

  /** Hot. */
  has(skillId: number): boolean {
    return this.indexOf(skillId) >= 0;
  }

  /** A time of 0 or less makes the skill ready. */
  set(skillId: number, seconds: number): void {
    this.delete(skillId);
    if (!(seconds > 0)) return;
    this.skillIds[this.count] = skillId;
    this.secondsLeft[this.count++] = seconds;
  }

  delete(skillId: number): void {
    const index = this.indexOf(skillId);
    if (index >= 0) this.removeAt(index);
  }

  /** Hot. */
  tick(dt: number): void {
    if (!(dt > 0)) return;
    for (let i = this.count - 1; i >= 0; i--) {
      this.secondsLeft[i]! -= dt;
      if (this.secondsLeft[i]! <= 0) this.removeAt(i);
    }
  }

  clear(): void {
    this.count = 0;
  }

  private indexOf(skillId: number): number {
    for (let i = 0; i < this.count; i++) if (this.skillIds[i] === skillId) return i;
    return -1;
  }

  private removeAt(index: number): void {
    const last = --this.count;
    this.skillIds[index] = this.skillIds[last]!;
    this.secondsLeft[index] = this.secondsLeft[last]!;
  }
}
