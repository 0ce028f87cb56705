import { componentTimers } from "./componentTimers";
import { changed, clearDirty } from "./dirty";
import { frameCount } from "./frameCount";
import { flushDestroyed, runStarts, runUpdates } from "./lifecycle";
import { report } from "./report";
import { Signal } from "./Signal";

/**
 * The phases of a frame that other modules of the engine implement. They register here, so that the frame loop knows
 * their order without importing them.
 */
export const framePhases = {
  scenes(): void {},
  tweens(_dt: number): void {},
  /** Applies the first state of tweens that began after the tween phase, before drawing. */
  freshTweens(): void {},
  clips(_dt: number): void {},
  skeletons(_dt: number): void {},
  layout(): void {},
  draw(): void {},
};

let dt = 0;

/** The frame: `open`, then promise continuations, then `run`. */
export const engine = {
  /** Frames opened so far. */
  get frame(): number {
    return frameCount.value;
  },
  /** Real seconds of this frame; slow motion does not touch it. */
  get dt(): number {
    return dt;
  },
  opened: new Signal<[]>(),
  drawn: new Signal<[]>(),

  open(seconds: number): void {
    frameCount.value++;
    dt = seconds;
    framePhases.scenes();
    engine.opened.emit();
  },

  run(): void {
    runStarts();
    runUpdates(dt);
    componentTimers.advance(dt);
    framePhases.tweens(dt);
    framePhases.clips(dt);
    framePhases.skeletons(dt);
    runStarts();
    framePhases.freshTweens();
    // What the first steps of these tweens have enabled starts before its first drawing, too.
    runStarts();
    flushDestroyed();
    framePhases.layout();
    framePhases.draw();
    if (changed.length > 0) clearDirty();
    engine.drawn.emit();
  },

  report,
};
