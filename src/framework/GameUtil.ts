import { engine, random } from "#engine";

/** Waiting for frames, random numbers, clamping. */
export class GameUtil {
  /** Resolves at the beginning of the frame that is `frameCnt` frames away, at least one. */
  static waitFrames(frameCnt: number): Promise<void> {
    return new Promise((resolve) => {
      let count = 0;
      const countFrame = () => {
        count++;
        if (count < frameCnt) return;
        engine.opened.off(countFrame);
        resolve();
      };
      engine.opened.on(countFrame);
    });
  }

  static waitAFrame(): Promise<void> {
    return GameUtil.waitFrames(1);
  }

  /** A whole number from `min` to `max`, both included. */
  static getRandomInt(min: number, max: number): number {
    return Math.floor(random.next() * (max - min + 1) + min);
  }

  /** A number from the lower bound, included, to the higher one, excluded. */
  static getRandomFloat(min: number, max: number): number {
    const low = Math.min(min, max);
    return random.next() * (Math.max(min, max) - low) + low;
  }

  /** With crossed bounds the result is `max`. */
  static clamp(value: number, min: number, max: number): number {
    return Math.min(Math.max(value, min), max);
  }
}
