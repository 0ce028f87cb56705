import type { SpriteFrame } from "../assets/pictures";
import { Box } from "../layout/Box";
import { registerComponent } from "../registry";
import { watch } from "../watched";
import { TINTED, Tinted } from "./Tinted";

/** A picture over the box of its node. */
export class Sprite extends Tinted {
  /** Null draws nothing. */
  declare frame: SpriteFrame | null;
  /** "sliced" keeps the picture's insets unstretched, "filled" shows the ratio `fillRange` of it. */
  declare mode: "plain" | "sliced" | "filled";
  /** "frame": the box takes the size of each new frame. */
  declare sizeFrom: "box" | "frame";
  /** Rows fill from the left, columns from below, both starting at the ratio `fillStart`. */
  declare fillKind: "row" | "column" | "radial";
  /** Radial: a fraction of a turn, 0 to the right, 0.25 up, counter-clockwise. */
  declare fillStart: number;
  private _fillRange = 0;

  override _attached(): void {
    this.node.ensureComponent(Box);
  }

  /** Hot. */
  get fillRange(): number {
    return this._fillRange;
  }

  set fillRange(value: number) {
    if (value === this._fillRange || this._destroyed) return;
    this._fillRange = value;
    this._redraw();
  }
}

watch(Sprite, { frame: null, sizeFrom: "box" }, (sprite) => {
  const { frame } = sprite;
  if (frame !== null && sprite.sizeFrom === "frame")
    sprite.node.ensureComponent(Box).setSize(frame.width, frame.height);
  sprite._redraw();
});
watch(Sprite, { mode: "plain", fillKind: "row", fillStart: 0 }, (sprite) => sprite._redraw());

registerComponent("Sprite", Sprite, [...TINTED, "frame", "mode", "sizeFrom", "fillKind", "fillStart", "fillRange"]);
