import { Box, Button, type Canvas, GameNode, isValid, TouchBlocker, view } from "#engine";

export enum MaskType {
  None = 0,
  Dark = 1,
}

/** Lies right beneath the newest popup, takes every touch and turns a tap into the node's "click". */
export class UIMaskBase {
  readonly maskType: MaskType = MaskType.None;
  readonly node = new GameNode("Mask");

  constructor(readonly canvas: Canvas) {
    this.node.ensureComponent(Box);
    this.node.addComponent(TouchBlocker);
    this.node.addComponent(Button);
    this.node.active = false;
    view.resized.on(() => this.updateSize(this.node.parent ?? undefined), this.node);
  }

  /** Covers the screen from within `parent`, the canvas itself unless one is given. */
  updateSize(parent: GameNode = this.canvas.node): void {
    const screen = this.canvas.node.getComponent(Box);
    if (!screen) return;
    if (this.node.parent !== parent) parent.add(this.node);
    this.node.x = 0;
    this.node.y = 0;
    this.node.z = 0;
    const box = this.node.ensureComponent(Box);
    box.anchorX = 0.5;
    box.anchorY = 0.5;
    box.setSize(screen.width, screen.height);
  }

  onShow(): void {}

  onHide(): void {}

  isValid(): boolean {
    return isValid(this.node) && isValid(this.canvas.node);
  }
}
