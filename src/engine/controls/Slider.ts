import type { GameNode, Point } from "../GameNode";
import { Box } from "../layout/Box";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import type { TouchInfo } from "../touch/TouchListeners";
import { TouchTarget } from "../touch/TouchTarget";
import { Control } from "./Control";

const local: Point = { x: 0, y: 0 };
const toRatio = (value: number): number => Math.max(0, Math.min(1, value));

/** At either end half of the handle lies beyond the slider's box. Its touches go up to the slider. */
class HandleTarget extends TouchTarget {}

/** A value from 0 to 1 along the width of the box. */
export class Slider extends Control {
  /** A child that stands at the value. */
  handle: GameNode | null = null;
  /** At each step of a finger that changes the value. */
  readonly slid = new Signal<[Slider]>();
  private _progress = 0;

  /** Reads back as written; only the handle is clamped to the box. */
  get progress(): number {
    return this._progress;
  }

  set progress(value: number) {
    if (this._destroyed) return;
    this._progress = value;
    this.placeHandle();
  }

  override onLoad(): void {
    this.handle?.ensureComponent(HandleTarget);
    this.placeHandle();
  }

  override _act(info: TouchInfo): void {
    if (info.type !== "start" && info.type !== "move") return;
    const box = this.node.ensureComponent(Box);
    this.node.toLocal(info.x, info.y, local);
    this._slide(local.x / box.width + box.anchorX);
  }

  /** Sets the value as a drag does, notifying the listeners. */
  _slide(value: number): void {
    const ratio = toRatio(value);
    if (ratio === this._progress) return;
    this.progress = ratio;
    this.slid.emit(this);
  }

  private placeHandle(): void {
    if (!this.handle) return;
    const box = this.node.ensureComponent(Box);
    this.handle.x = box.width * (toRatio(this._progress) - box.anchorX);
  }
}

registerComponent("Slider", Slider, ["handle", "progress"]);
