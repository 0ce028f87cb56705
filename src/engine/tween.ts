import { framePhases } from "./engine";
import { frameCount } from "./frameCount";
import { attempt, report } from "./report";
import { isValid } from "./valid";

export type Values = Record<string, number>;
export type Ease = "linear" | "sineIn" | "sineOut" | "sineInOut" | "quadIn" | "cubicOut" | "backOut";
export type Step =
  | { wait: number }
  | { call: () => void }
  | { set: Values }
  | { to: Values; sec: number; ease?: Ease }
  | { by: Values; sec: number; ease?: Ease };

export interface Tween {
  readonly running: boolean;
  /** Stops without any further callback and leaves the values as they are. */
  stop(): void;
}

export interface TweenOptions {
  /** The number of runs, `Infinity` for ever. */
  repeat?: number;
  /** After each frame's write. */
  onStep?(): void;
  /** Once, at the natural end. */
  onEnd?(): void;
}

export const eases: Record<Ease, (p: number) => number> = {
  linear: (p) => p,
  sineIn: (p) => 1 - Math.cos((p * Math.PI) / 2),
  sineOut: (p) => Math.sin((p * Math.PI) / 2),
  sineInOut: (p) => (1 - Math.cos(p * Math.PI)) / 2,
  quadIn: (p) => p * p,
  cubicOut: (p) => 1 - (1 - p) ** 3,
  backOut: (p) => 1 + 2.70158 * (p - 1) ** 3 + 1.70158 * (p - 1) ** 2,
};

/** A step with its fields laid out in parallel lists, so that a running tween allocates nothing. */
interface Move {
  sec: number;
  ease: (p: number) => number;
  fields: string[];
  wanted: number[];
  from: number[];
  relative: boolean;
  call: (() => void) | null;
}

/** Tolerance for rounding errors in summed frame times. */
const TOLERANCE = 1e-6;

class RunningTween implements Tween {
  readonly born = frameCount.value;
  running = true;
  private at = 0;
  private elapsed = 0;
  private entered = false;
  private begun = false;

  constructor(
    readonly target: Record<string, number>,
    private readonly moves: Move[],
    private runsLeft: number,
    private readonly options: TweenOptions,
  ) {}

  stop(): void {
    this.running = false;
  }

  get fresh(): boolean {
    return !this.begun;
  }

  advance(dt: number): void {
    if (!isValid(this.target)) this.running = false;
    if (!this.running) return;
    this.begun = true;
    let left = this.born === frameCount.value ? 0 : dt;
    let idleRun = true;
    while (this.running) {
      const move = this.moves[this.at];
      if (move === undefined) {
        this.runsLeft--;
        if (this.runsLeft <= 0) {
          this.end();
          return;
        }
        this.at = 0;
        // A repeating tween of zero duration must not loop for ever within one frame.
        if (idleRun) break;
        idleRun = true;
        continue;
      }
      if (!this.entered) this.enter(move);
      if (!this.running) return;
      this.elapsed += left;
      if (move.sec > 0) idleRun = false;
      const over = this.elapsed + TOLERANCE >= move.sec;
      this.write(move, over ? 1 : this.elapsed / move.sec);
      if (!over) break;
      left = Math.max(0, this.elapsed - move.sec);
      this.elapsed = 0;
      this.entered = false;
      this.at++;
    }
    if (this.running) this.tell(this.options.onStep);
  }

  private enter(move: Move): void {
    this.entered = true;
    for (let i = 0; i < move.fields.length; i++) move.from[i] = this.target[move.fields[i]!]!;
    if (move.call) attempt(move.call);
  }

  private write(move: Move, progress: number): void {
    const ratio = move.ease(progress);
    for (let i = 0; i < move.fields.length; i++) {
      const from = move.from[i]!;
      const wanted = move.relative ? from + move.wanted[i]! : move.wanted[i]!;
      this.target[move.fields[i]!] = progress >= 1 ? wanted : from + (wanted - from) * ratio;
    }
  }

  private end(): void {
    this.tell(this.options.onStep);
    if (!this.running) return;
    this.running = false;
    this.tell(this.options.onEnd);
  }

  private tell(callback: (() => void) | undefined): void {
    if (callback) attempt(callback, this.options);
  }
}

let tweens: RunningTween[] = [];

/**
 * Moves number fields of a node, a component or a plain record through the steps. Of several tweens on one field the
 * one started later wins. Destroying the target stops its tweens without calling back.
 */
export function tween(target: object, steps: Step[], more: TweenOptions = {}): Tween {
  const made = new RunningTween(target as Record<string, number>, steps.map(toMove), more.repeat ?? 1, more);
  if (isValid(target)) tweens.push(made);
  else made.stop();
  return made;
}

/** Stops all tweens of exactly this object, not those of a node's components. */
export function stopTweens(target: object): void {
  for (const running of tweens) if (running.target === target) running.stop();
}

/** Stops every tween, for a restart of the application. */
export function forgetTweens(): void {
  tweens = [];
}

function toMove(step: Step): Move {
  const move: Move = { sec: 0, ease: eases.linear, fields: [], wanted: [], from: [], relative: false, call: null };
  if ("wait" in step) return { ...move, sec: step.wait };
  if ("call" in step) return { ...move, call: step.call };
  const values = "set" in step ? step.set : "to" in step ? step.to : step.by;
  move.fields = Object.keys(values);
  move.wanted = Object.values(values);
  move.relative = "by" in step;
  if ("sec" in step) {
    move.sec = step.sec;
    move.ease = eases[step.ease ?? "linear"];
  }
  return move;
}

/** A target that cannot be written to ends its tween. */
function guardedAdvance(running: RunningTween, dt: number): void {
  try {
    running.advance(dt);
  } catch (error) {
    running.stop();
    report(error);
  }
}

framePhases.tweens = (dt) => {
  const count = tweens.length;
  let ended = false;
  for (let i = 0; i < count; i++) {
    const running = tweens[i]!;
    guardedAdvance(running, dt);
    if (!running.running) ended = true;
  }
  if (ended) tweens = tweens.filter((running) => running.running);
};

/** Tweens started from here wait for the next frame: one of zero duration could restart itself for ever. */
framePhases.freshTweens = () => {
  const count = tweens.length;
  for (let i = 0; i < count; i++) if (tweens[i]!.fresh) guardedAdvance(tweens[i]!, 0);
};
