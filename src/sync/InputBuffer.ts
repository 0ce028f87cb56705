import type { PlayerOp } from "#battle/world";
import { type Vec2, v2Copy } from "#framework";

/** One input, with the state that the client predicted when it was made. */
export interface InputFrame {
  readonly tick: number;
  readonly op: PlayerOp;
  readonly predictedPos: Vec2;
  readonly predictedVel: Vec2;
}

/** The local player's inputs that the server has not acknowledged, oldest first. */
export class InputBuffer {
  static readonly MAX_HISTORY = 128;

  private readonly frames: InputFrame[] = [];

  get pendingCount(): number {
    return this.frames.length;
  }

  /** -1 when nothing is pending. */
  get oldestTick(): number {
    return this.frames[0]?.tick ?? -1;
  }

  push(tick: number, op: PlayerOp, pos: Readonly<Vec2>, vel: Readonly<Vec2>): void {
    this.frames.push({ tick, op, predictedPos: v2Copy(pos), predictedVel: v2Copy(vel) });
    if (this.frames.length > InputBuffer.MAX_HISTORY) this.frames.shift();
  }

  /** @returns how many inputs were removed */
  acknowledgeUpTo(ackTick: number): number {
    const firstOpen = this.frames.findIndex(({ tick }) => tick > ackTick);
    return this.frames.splice(0, firstOpen < 0 ? this.frames.length : firstOpen).length;
  }

  /** The live list. */
  getPending(): readonly InputFrame[] {
    return this.frames;
  }

  clear(): void {
    this.frames.length = 0;
  }
}
