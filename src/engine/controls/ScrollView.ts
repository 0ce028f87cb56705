import type { GameNode } from "../GameNode";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import { Control } from "./Control";

/** Moves `content` under the finger, behind the box of the content's parent. */
export class ScrollView extends Control {
  content!: GameNode;
  vertical = true;
  horizontal = false;
  inertia = true;
  /** Share of its speed that a flung content loses in a second. */
  brake = 0.75;
  bounce = true;
  readonly scrolled = new Signal<[ScrollView]>();

  get offsetX(): number {
    return 0;
  }
  get offsetY(): number {
    return 0;
  }
  get maxOffsetX(): number {
    return 0;
  }
  get maxOffsetY(): number {
    return 0;
  }
  jump(_x: number, _y: number): void {}
  stop(): void {}
}

registerComponent("ScrollView", ScrollView, ["content", "vertical", "horizontal", "inertia", "brake", "bounce"]);
