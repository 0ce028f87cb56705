import { RATE } from "./layers";

/** Music without a beginning: what sounds beyond the end goes on at the start. */
export class Loop {
  readonly samples: Float32Array;

  constructor(readonly seconds: number) {
    this.samples = new Float32Array(Math.round(seconds * RATE));
  }

  /** Adds a note at a time in seconds. */
  add(note: Float32Array, at: number, gain: number): void {
    const { samples } = this;
    const { length } = samples;
    let place = ((Math.round(at * RATE) % length) + length) % length;
    for (let i = 0; i < note.length; i++) {
      samples[place] += note[i] * gain;
      place = place + 1 === length ? 0 : place + 1;
    }
  }
}
