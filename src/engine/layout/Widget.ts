import { Component } from "../Component";
import { Dirty, markDirty } from "../dirty";
import type { GameNode } from "../GameNode";
import { registerComponent } from "../registry";
import { watch } from "../watched";
import { Box } from "./Box";

/**
 * Keeps edges of its node at margins from the edges of the parent's box; two opposite edges stretch the node. Scales do
 * not count, so that a popup may grow into view while it is laid out.
 */
export class Widget extends Component {
  declare alignLeft: boolean;
  declare alignRight: boolean;
  declare alignTop: boolean;
  declare alignBottom: boolean;
  declare left: number;
  declare right: number;
  declare top: number;
  declare bottom: number;

  /** True after a change of the values above. */
  _stale = true;
  private box!: Box;
  private areaSeen = 0;
  private ownSeen = 0;

  override _attached(): void {
    this.box = this.node.ensureComponent(Box);
    this.box._holder = this;
  }

  /** At once, this node only. */
  align(): void {
    const area = this.area();
    if (area === null) return;
    this._stale = false;
    this.areaSeen = area._version;
    this.place(area, true);
  }

  /** Aligns when the values or the parent's size have changed; an own new size moves the node only. */
  _follow(): void {
    if (!this.enabled || this._destroyed) return;
    const area = this.area();
    if (area === null) return;
    if (this._stale || this.areaSeen !== area._version) this.align();
    else if (this.ownSeen !== this.box._version) this.place(area, false);
  }

  private area(): Box | null {
    const area = this.node.parent?.getComponent(Box) ?? null;
    area?._settle();
    return area;
  }

  private place(area: Box, stretch: boolean): void {
    const { node, box } = this;
    const left = this.left - area._width * area._anchorX;
    const right = area._width * (1 - area._anchorX) - this.right;
    const bottom = this.bottom - area._height * area._anchorY;
    const top = area._height * (1 - area._anchorY) - this.top;
    const wide = this.alignLeft && this.alignRight;
    const high = this.alignBottom && this.alignTop;
    if (stretch) {
      if (wide) box.width = Math.max(0, right - left);
      if (high) box.height = Math.max(0, top - bottom);
    }
    const { width, height } = box;
    if (wide ? stretch : this.alignLeft) node.x = left + width * box._anchorX;
    else if (this.alignRight && !wide) node.x = right - width * (1 - box._anchorX);
    if (high ? stretch : this.alignBottom) node.y = bottom + height * box._anchorY;
    else if (this.alignTop && !high) node.y = top - height * (1 - box._anchorY);
    this.ownSeen = box._version;
  }
}

watch(
  Widget,
  {
    alignLeft: false,
    alignRight: false,
    alignTop: false,
    alignBottom: false,
    left: 0,
    right: 0,
    top: 0,
    bottom: 0,
  },
  (widget) => {
    widget._stale = true;
    markDirty(widget.node, Dirty.Visual);
  },
);

registerComponent("Widget", Widget, [
  "alignLeft",
  "alignRight",
  "alignTop",
  "alignBottom",
  "left",
  "right",
  "top",
  "bottom",
]);

/** Stretches the node over its parent. */
export function fillParent(node: GameNode): Widget {
  const widget = node.ensureComponent(Widget);
  widget.alignLeft = widget.alignRight = widget.alignTop = widget.alignBottom = true;
  widget.left = widget.right = widget.top = widget.bottom = 0;
  return widget;
}
