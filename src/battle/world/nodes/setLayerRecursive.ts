import type { GameNode } from "#engine";

/** A camera draws a node by the node's own layer, which is not inherited. */
export function setLayerRecursive(root: GameNode, layer: number): void {
  root.layer = layer;
  for (const child of root.children) setLayerRecursive(child, layer);
}
