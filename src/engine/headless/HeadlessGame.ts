import { engine } from "../engine";
import { view } from "../layout/view";
import { keys } from "../touch/keys";
import type { FakeTime } from "./FakeTime";
import { finger } from "./finger";

export interface PlayedSound {
  name: string;
  scale: number;
  loop: boolean;
}

/** More rounds than a correct game needs: something reschedules itself without letting time pass. */
const MOST_ROUNDS = 100_000;
const FRAME = 1 / 60;

/** A running game without a screen, stepped manually. Nothing in it waits for real time. */
export class HeadlessGame {
  /** Everything that was reported. */
  readonly errors: unknown[] = [];
  readonly sounds: PlayedSound[] = [];
  readonly urls: string[] = [];
  restarts = 0;
  /** Lets `step` go on after errors. */
  tolerant = false;

  readonly press = finger.press;
  readonly move = finger.move;
  readonly release = finger.release;
  readonly tap = finger.tap;
  readonly type = finger.type;
  readonly slide = finger.slide;
  readonly key = keys.press;
  readonly resize = view.resize;

  private thrown = 0;

  constructor(private readonly time: FakeTime) {}

  /** Exactly one frame. Rejects with the first new error, unless the game is tolerant. */
  async step(dt = FRAME): Promise<void> {
    await this.idle(dt);
    engine.open(dt);
    await this.settle();
    engine.run();
    await this.settle();
    this.throwNewError();
  }

  /** Frames of 1/60 s until so many seconds have passed. */
  async run(sec: number): Promise<void> {
    const frames = Math.ceil(sec * 60 - 1e-6);
    for (let i = 0; i < frames; i++) await this.step(FRAME);
  }

  /** Time passes and timers fire, but no frame runs, as in a hidden page. */
  async idle(sec: number): Promise<void> {
    await this.time.pass(sec * 1000, () => this.settle());
    await this.settle();
  }

  /** Runs pending continuations and due timers until none is left, without a frame and without advancing time. */
  async settle(): Promise<void> {
    for (let round = 0; round < MOST_ROUNDS; round++) {
      await continuationsDone();
      if (!this.time.runDue()) return;
    }
    throw new Error("The game never settles: a timer of 0 ms starts itself again and again");
  }

  private throwNewError(): void {
    if (this.errors.length <= this.thrown) return;
    const first = this.errors[this.thrown];
    this.thrown = this.errors.length;
    if (!this.tolerant) throw first;
  }
}

/** Node.js runs every promise continuation, and those that they bring about, before the next `setImmediate`. */
function continuationsDone(): Promise<void> {
  return new Promise((done) => setImmediate(done));
}
