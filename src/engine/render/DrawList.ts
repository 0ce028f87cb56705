import { changed, Dirty } from "../dirty";
import type { GameNode } from "../GameNode";
import type { Batches } from "./Batches";
import type { Glyphs } from "./Glyphs";
import { paint } from "./paint";
import { RenderItem } from "./RenderItem";

/** Enlarged texts are rasterised at a higher scale, in steps, so that a growing one is not redrawn in every frame. */
function textScaleOf({ a, b, c, d }: RenderItem): number {
  const scale = Math.sqrt(Math.abs(a * d - b * c));
  return scale <= 1.25 ? 1 : scale <= 1.75 ? 1.5 : scale <= 2.5 ? 2 : scale <= 3.5 ? 3 : 4;
}

/** All shown nodes in drawing order. It follows the changes since the last drawing and leaves the rest alone. */
export class DrawList {
  private items: RenderItem[] = [];
  private count = 0;
  private gatherings = 0;
  private drawings = 0;
  private root: GameNode | null = null;

  constructor(
    private readonly batches: Batches,
    private readonly glyphs: Glyphs,
  ) {}

  /**
   * @param pixels of the screen per design unit
   * @param anew whether every node is repainted, as after a change of the resolution
   * @returns whether anything visible has changed
   */
  refresh(root: GameNode | null, pixels: number, anew: boolean): boolean {
    let regrouped = anew || root !== this.root;
    if (!regrouped && changed.length === 0) return false;
    for (let i = 0; i < changed.length; i++) {
      const node = changed[i]!;
      if ((node._dirty & Dirty.Tree) !== 0) regrouped = true;
      const item = node._renderItem as RenderItem | null;
      if (item === null) continue;
      if ((node._dirty & (Dirty.Visual | Dirty.Size)) !== 0) item.stale = true;
      if ((node._dirty & Dirty.Transform) !== 0) item.moved = true;
    }
    if (regrouped) this.gather(root);
    if (anew) for (const item of this.items) item.stale = item.moved = true;
    return this.update(regrouped, pixels);
  }

  private gather(root: GameNode | null): void {
    this.root = root;
    this.gatherings++;
    this.count = 0;
    if (root !== null) this.gatherBelow(root, null);
    // Drop references to nodes that have left the tree, so that they can be collected.
    this.items.length = this.count;
  }

  private gatherBelow(node: GameNode, parent: RenderItem | null): void {
    if (!node._shown) return;
    let item = node._renderItem as RenderItem | null;
    if (item === null) {
      item = new RenderItem(node);
      node._renderItem = item;
    }
    // Changes to its ancestors were not tracked while the node was out of the list.
    if (item.seenAt !== this.gatherings - 1 || item.parent !== parent) item.moved = true;
    item.seenAt = this.gatherings;
    item.parent = parent;
    if (item.quads.age !== 0 && item.quads.age !== this.glyphs.age) item.stale = true;
    this.items[this.count++] = item;
    const { children } = node;
    for (let i = 0; i < children.length; i++) this.gatherBelow(children[i]!, item);
  }

  /** Hot. */
  private update(regrouped: boolean, pixels: number): boolean {
    const { items, batches } = this;
    const now = ++this.drawings;
    let fits = !regrouped;
    let different = regrouped;
    for (let i = 0; i < items.length; i++) {
      const item = items[i]!;
      const { parent, quads } = item;

      let moved = item.moved || (parent !== null && parent.movedAt === now);
      if (moved) {
        item.moved = false;
        item.place();
        if (quads.age !== 0 && textScaleOf(item) > item.textScale) item.stale = true;
      }

      const { stale } = item;
      if (stale) {
        const { ownAlpha } = item;
        item.stale = false;
        item.textScale = textScaleOf(item);
        paint(item, this.glyphs, pixels);
        if (item.ownAlpha !== ownAlpha) moved = true;
      }

      if (moved) {
        item.movedAt = now;
        item.alpha = parent === null ? item.ownAlpha : parent.alpha * item.ownAlpha;
      }

      const clip = parent === null || parent.masks ? parent : parent.clip;
      if (clip !== item.clip) {
        item.clip = clip;
        fits = false;
      }

      if (!stale && !moved) continue;
      if (item.masks || item.room > 0) different = true;
      if (!fits) continue;
      if (!stale && item.batch !== null) batches.write(item);
      else if (!batches.rewrite(item)) fits = false;
    }
    if (fits) return different;
    batches.compose(items);
    return true;
  }
}
