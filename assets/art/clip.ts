import type { ClipData, MadeClip } from "../../tools/assets/recipe";

type Keys = ClipData["tracks"][number]["keys"];
type Field = "x" | "y" | "scaleX" | "scaleY" | "angle" | "opacity" | "color" | "frame" | "active";
/** `scale` writes both scales. */
type Nodes = Record<string, Partial<Record<Field | "scale", Keys>>>;

/** A clip written node by node; the player's own node is "". The ease of a key shapes the way to the next. */
export function clip(duration: number, loop: boolean, nodes: Nodes): MadeClip {
  const tracks = Object.entries(nodes).flatMap(([node, fields]) =>
    Object.entries(fields).flatMap(([field, keys]) => {
      const written = field === "scale" ? ["scaleX", "scaleY"] : [field];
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
