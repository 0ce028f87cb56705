import type { ClipField, ClipFile } from "#engine/animation/Clip";
import type { MadeClip } from "#recipe";

type Keys = ClipFile["tracks"][number]["keys"];
/** `scale` writes both scales. */
type Nodes = Record<string, Partial<Record<ClipField | "scale", Keys>>>;

/** A clip written node by node; the player's own node is "". The ease of a key shapes the way to the next. */
export function clip(duration: number, loop: boolean, nodes: Nodes): MadeClip {
  const tracks = Object.entries(nodes).flatMap(([node, fields]) =>
    Object.entries(fields).flatMap(([field, keys]) => {
      const written = (field === "scale" ? ["scaleX", "scaleY"] : [field]) as ClipField[];
      return written.map((name) => ({ node, field: name, keys }));
    }),
  );
  return { kind: "clip", clip: { duration, loop, tracks } };
}

/** Keys along a curve, for what no ease describes: circles, flicker. */
export function sampled(duration: number, steps: number, value: (turn: number) => number): Keys {
  return Array.from({ length: steps + 1 }, (_, step) => [
    (duration * step) / steps,
    Math.round(value((step / steps) * Math.PI * 2) * 1000) / 1000,
  ]);
}
