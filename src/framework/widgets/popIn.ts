import { type GameNode, stopTweens, tween } from "#engine";

const POP = { from: 1.35, sec: 0.18 };

/** A gem drops into its place. */
export function popIn(node: GameNode): void {
  stopTweens(node);
  tween(node, [
    { set: { scaleX: POP.from, scaleY: POP.from } },
    { to: { scaleX: 1, scaleY: 1 }, sec: POP.sec, ease: "cubicOut" },
  ]);
}
