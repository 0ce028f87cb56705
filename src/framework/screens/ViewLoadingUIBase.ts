/*
 * Covers the canvas with a touch-blocking node that starts hidden and is resized with the window;
 * `ViewService` shows and hides it around a prefab load, and a subclass supplies the progress
 * display.
 */
import { Box, type Canvas, GameNode, TouchBlocker, view } from "#engine";

/** Takes every touch while a screen's prefab loads. */
export abstract class ViewLoadingUIBase {
  readonly node = new GameNode("ViewLoadingUI");

  constructor(readonly canvas: Canvas) {
    this.node.addComponent(TouchBlocker);
    this.updateSize();
    this.node.active = false;
    view.resized.on(() => this.updateSize(), this.node);
  }

  /**
   * Only toggles the node, so one instance serves successive loads.
   */
  show(): void {
    this.node.active = true;
  }

  hide(): void {
    this.node.active = false;
  }

  updateSize(): void {
    const { width, height } = this.canvas.node.ensureComponent(Box);
    this.node.ensureComponent(Box).setSize(width, height);
  }

  /** @param value progress from 0 to 1 */
  abstract updateProgress(value: number): void;
}
