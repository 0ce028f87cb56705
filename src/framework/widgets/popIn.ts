import { type GameNode, stopTweens, tween } from "#engine";

interface PopOptions {
  /** The scale at the start. */
  from?: number;
  sec?: number;
  ease?: "cubicOut" | "backOut";
}

/** Draws the eye to a node that has just appeared or changed: it jumps to another scale and settles at 1. */
export function popIn(node: GameNode, { from = 1.35, sec = 0.18, ease = "cubicOut" }: PopOptions = {}): void {
  stopTweens(node);
  tween(node, [{ set: { scaleX: from, scaleY: from } }, { to: { scaleX: 1, scaleY: 1 }, sec, ease }]);
}
