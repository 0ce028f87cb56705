import type { GameNode } from "../GameNode";
import type { TouchInfo, TouchType } from "./TouchListeners";

/** A touch event while it is dispatched through the tree. */
export class NodeTouchEvent implements TouchInfo {
  node: GameNode;
  stopped = false;

  constructor(
    readonly type: TouchType,
    readonly finger: number,
    readonly x: number,
    readonly y: number,
    readonly target: GameNode,
  ) {
    this.node = target;
  }

  stop(): void {
    this.stopped = true;
  }
}
