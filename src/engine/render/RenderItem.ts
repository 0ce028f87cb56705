import type { GameNode } from "../GameNode";
import type { Box } from "../layout/Box";
import type { Batch } from "./Batches";
import { Quads } from "./Quads";

/** The renderer's state for one node: its world transform and its quads. */
export class RenderItem {
  readonly quads = new Quads();
  parent: RenderItem | null = null;

  // World matrix: x' = a x + c y + e, y' = b x + d y + f
  a = 1;
  b = 0;
  c = 0;
  d = 1;
  e = 0;
  f = 0;
  /** Opacity from 0 to 1, multiplied with that of all ancestors. */
  alpha = 1;
  ownAlpha = 1;

  /** Nearest ancestor that clips this node. */
  clip: RenderItem | null = null;
  /** True when the node clips what lies below it to these edges in its own units. */
  masks = false;
  left = 0;
  bottom = 0;
  right = 0;
  top = 0;

  /** The scale, relative to screen resolution, at which its texts were rasterised. */
  textScale = 1;

  /** The appearance has changed since it was last painted. */
  stale = true;
  /** The transform has changed since the world matrix was last computed. */
  moved = true;
  /** The render pass in which the world matrix last changed. */
  movedAt = -1;
  /** The traversal in which the node was last part of the shown tree. */
  seenAt = -1;

  /** Where the quads stand in the buffer, in vertices, and how many fit in there. */
  first = 0;
  room = 0;
  /** The batch they belong to; null when they span two. */
  batch: Batch | null = null;

  constructor(readonly node: GameNode) {}

  maskTo({ _width: width, _height: height, _anchorX: anchorX, _anchorY: anchorY }: Box): void {
    this.masks = true;
    this.left = -width * anchorX;
    this.bottom = -height * anchorY;
    this.right = this.left + width;
    this.top = this.bottom + height;
  }

  /** Updates the world matrix from the node's transform. */
  place(): void {
    const { node, parent } = this;
    const m = node._cos * node.scaleX;
    const n = node._sin * node.scaleX;
    const o = -node._sin * node.scaleY;
    const p = node._cos * node.scaleY;
    if (parent === null) {
      this.a = m;
      this.b = n;
      this.c = o;
      this.d = p;
      this.e = node.x;
      this.f = node.y;
      return;
    }
    const { a, b, c, d } = parent;
    this.a = a * m + c * n;
    this.b = b * m + d * n;
    this.c = a * o + c * p;
    this.d = b * o + d * p;
    this.e = a * node.x + c * node.y + parent.e;
    this.f = b * node.x + d * node.y + parent.f;
  }
}
