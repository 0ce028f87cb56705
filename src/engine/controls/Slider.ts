import type { GameNode } from "../GameNode";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import { Control } from "./Control";

/** A value from 0 to 1 along the width of the box. */
export class Slider extends Control {
  /** Stands at the value. */
  handle: GameNode | null = null;
  /** At each step of a finger that changes the value. */
  readonly slid = new Signal<[Slider]>();
  private _progress = 0;

  get progress(): number {
    return this._progress;
  }

  set progress(value: number) {
    this._progress = value;
  }
}

registerComponent("Slider", Slider, ["handle", "progress"]);
