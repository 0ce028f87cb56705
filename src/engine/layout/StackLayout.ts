import { Component } from "../Component";
import { Dirty, markDirty } from "../dirty";
import { registerComponent } from "../registry";
import { watch } from "../watched";
import { Box } from "./Box";

/**
 * Places the direct children that are active and have a box, from the top left. A grid breaks its rows where the next
 * child no longer fits. Scales do not count.
 */
export class StackLayout extends Component {
  declare direction: "column" | "row" | "grid";
  declare gapX: number;
  declare gapY: number;
  declare padding: number;
  /** The box grows with the children: a row in width, else in height. */
  declare resize: boolean;

  /** Waits for the next layout. */
  _due = false;
  private box!: Box;
  private extent = 0;

  override _attached(): void {
    this.box = this.node.ensureComponent(Box);
  }

  override onEnable(): void {
    markDirty(this.node, Dirty.Tree);
  }

  /** Places the children now, without waiting for the frame's layout. */
  arrange(): void {
    const { box } = this;
    if (this.resize) {
      this.walk(false);
      if (this.direction === "row") box.width = this.extent;
      else box.height = this.extent;
    }
    this.walk(true);
  }

  private walk(place: boolean): void {
    const { box, padding, direction } = this;
    const { children } = this.node;
    const width = box.width;
    const left = -width * box._anchorX;
    const top = box.height * (1 - box._anchorY);
    let x = padding;
    let y = padding;
    let rowHeight = 0;
    let far = padding;
    for (let i = 0; i < children.length; i++) {
      const child = children[i]!;
      if (!child.active) continue;
      const own = child.getComponent(Box);
      if (own === null) continue;
      const { width: w, height: h } = own;
      if (direction === "grid" && x > padding && x + w > width - padding + 0.01) {
        x = padding;
        y += rowHeight + this.gapY;
        rowHeight = 0;
      }
      if (place) {
        child.x = left + x + w * own._anchorX;
        child.y = top - y - h * (1 - own._anchorY);
      }
      far = direction === "row" ? x + w : Math.max(far, y + h);
      rowHeight = Math.max(rowHeight, h);
      if (direction === "column") y += h + this.gapY;
      else x += w + this.gapX;
    }
    this.extent = far + padding;
  }
}

watch(StackLayout, { direction: "column", gapX: 0, gapY: 0, padding: 0, resize: false }, (stack) =>
  markDirty(stack.node, Dirty.Tree),
);

registerComponent("StackLayout", StackLayout, ["direction", "gapX", "gapY", "padding", "resize"]);
