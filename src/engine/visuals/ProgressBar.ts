import { Component } from "../Component";
import { Box } from "../layout/Box";
import { registerComponent } from "../registry";
import type { Sprite } from "./Sprite";

/**
 * Fills a bar to a ratio. A sliced picture changes its width, so its anchor belongs on its left edge; any other is cut
 * off, never squeezed.
 */
export class ProgressBar extends Component {
  /** Length of the full bar. */
  total = 0;
  bar: Sprite | null = null;
  /** The ratio that `redraw` shows, which clamps it to 0..1. */
  shownRatio = 0;
  private _progress = 0;

  /** Reads back as written, unclamped. */
  get progress(): number {
    return this._progress;
  }

  set progress(value: number) {
    if (this._destroyed) return;
    this._progress = value;
    this.shownRatio = value;
    this.redraw();
  }

  override onLoad(): void {
    this.redraw();
  }

  redraw(): void {
    const { bar } = this;
    if (bar === null) return;
    const ratio = Math.max(0, Math.min(1, this.shownRatio));
    if (bar.mode === "sliced") {
      const box = bar.node.ensureComponent(Box);
      if (this.total === 0) this.total = box.width;
      box.width = this.total * ratio;
      return;
    }
    bar.mode = "filled";
    bar.fillRange = ratio;
  }
}

registerComponent("ProgressBar", ProgressBar, ["total", "bar", "shownRatio", "progress"]);
