import { Change, changed } from "../changes";
import type { GameNode } from "../GameNode";
import type { Batches } from "./Batches";
import { Display } from "./Display";
import type { Glyphs } from "./Glyphs";
import { paint } from "./paint";

/** Texts that stand enlarged are drawn at a finer grain, in steps, so that a growing one is not drawn in every frame. */
function grainOf({ a, b, c, d }: Display): number {
  const scale = Math.sqrt(Math.abs(a * d - b * c));
  return scale <= 1.25 ? 1 : scale <= 1.75 ? 1.5 : scale <= 2.5 ? 2 : scale <= 3.5 ? 3 : 4;
}

/** All shown nodes in drawing order. It follows the changes since the last drawing and leaves the rest alone. */
export class Shown {
  private displays: Display[] = [];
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
   * @param anew whether every look is taken over again, as after a change of the resolution
   * @returns whether the picture is another one
   */
  refresh(root: GameNode | null, pixels: number, anew: boolean): boolean {
    let regrouped = anew || root !== this.root;
    if (!regrouped && changed.length === 0) return false;
    for (let i = 0; i < changed.length; i++) {
      const node = changed[i]!;
      if ((node._changes & Change.Tree) !== 0) regrouped = true;
      const display = node._display as Display | null;
      if (display === null) continue;
      if ((node._changes & (Change.Look | Change.Size)) !== 0) display.stale = true;
      if ((node._changes & Change.Place) !== 0) display.moved = true;
    }
    if (regrouped) this.gather(root);
    if (anew) for (const display of this.displays) display.stale = true;
    return this.update(regrouped, pixels);
  }

  private gather(root: GameNode | null): void {
    this.root = root;
    this.gatherings++;
    this.count = 0;
    if (root !== null) this.gatherBelow(root, null);
    // Nothing that has left the tree is to be kept alive from here.
    this.displays.length = this.count;
  }

  private gatherBelow(node: GameNode, parent: Display | null): void {
    if (!node._shown) return;
    let display = node._display as Display | null;
    if (display === null) {
      display = new Display(node);
      node._display = display;
    }
    // Whatever happened above the node while it was away went unnoticed.
    if (display.seenAt !== this.gatherings - 1 || display.parent !== parent) display.moved = true;
    display.seenAt = this.gatherings;
    display.parent = parent;
    if (display.quads.age !== 0 && display.quads.age !== this.glyphs.age) display.stale = true;
    this.displays[this.count++] = display;
    const { children } = node;
    for (let i = 0; i < children.length; i++) this.gatherBelow(children[i]!, display);
  }

  /** Hot. */
  private update(regrouped: boolean, pixels: number): boolean {
    const { displays, batches } = this;
    const now = ++this.drawings;
    let fits = !regrouped;
    let different = regrouped;
    for (let i = 0; i < displays.length; i++) {
      const display = displays[i]!;
      const { parent, quads } = display;

      let moved = display.moved || (parent !== null && parent.movedAt === now);
      if (moved) {
        display.moved = false;
        display.place();
        if (quads.age !== 0 && grainOf(display) > display.grain) display.stale = true;
      }

      const { stale } = display;
      if (stale) {
        const { ownAlpha } = display;
        display.stale = false;
        display.grain = grainOf(display);
        paint(display, this.glyphs, pixels * display.grain);
        if (display.ownAlpha !== ownAlpha) moved = true;
      }

      if (moved) {
        display.movedAt = now;
        display.alpha = parent === null ? display.ownAlpha : parent.alpha * display.ownAlpha;
      }

      const clip = parent === null || parent.masks ? parent : parent.clip;
      if (clip !== display.clip) {
        display.clip = clip;
        fits = false;
      }

      if (!stale && !moved) continue;
      if (display.masks || display.room > 0) different = true;
      if (!fits) continue;
      if (!stale && display.batch !== null) batches.write(display);
      else if (!batches.rewrite(display)) fits = false;
    }
    if (fits) return different;
    batches.compose(displays);
    return true;
  }
}
