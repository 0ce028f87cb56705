import { Box, type Opacity, type RichText, registerComponent, view } from "#engine";
import { ToastBase } from "./ToastBase";

/** Height of the newest toast above the middle of the screen. */
const SLOT_Y = 150;
const RISE_PER_SEC = 300;
/** The fraction of the distance to its place that a toast covers per second, while it is far away. */
const GLIDE = 6;
const OUTLINE_MARGIN = 40;
const INNER_MARGIN = 30;
/** The least distance from the frame to either edge of the screen. */
const SCREEN_MARGIN = 24;

/** A short text that slides into place, makes room for newer ones, then rises and fades. */
export class RichToast extends ToastBase {
  static override prefabPath = "Toast/RichToast";

  /** Whole life in seconds, longer than `delay`. */
  duration = 1;
  /** Seconds before the toast rises and fades. */
  delay = 0.6;
  uiOpacity!: Opacity;
  richText!: RichText;
  outlineTransform!: Box;
  innerTransform!: Box;

  private elapsed = 0;
  private _startY = SLOT_Y;

  /** The prefab is made for one line. A text that is too long for it wraps, and the toast grows upwards. */
  init(message: string): void {
    const { richText, outlineTransform: outline, innerTransform: inner } = this;
    const box = this.node.ensureComponent(Box);
    const textBox = richText.node.ensureComponent(Box);
    richText.maxWidth = view.width - 2 * SCREEN_MARGIN - OUTLINE_MARGIN;
    richText.text = message;
    const growth = Math.max(0, textBox.height - richText.lineHeight);
    outline.setSize(textBox.width + OUTLINE_MARGIN, outline.height + growth);
    inner.setSize(textBox.width + INNER_MARGIN, inner.height + growth);
    box.height += growth;
    this._startY += growth / 2;
    this.node.y = this._startY - box.height;
  }

  onBeforeNewEnqueued(height: number): void {
    this._startY += height;
  }

  tick(dt: number): void {
    this.elapsed += dt;
    const rising = Math.max(0, this.elapsed - this.delay);
    const target = this._startY + rising * RISE_PER_SEC;
    this.node.y += (target - this.node.y) * dt * GLIDE;
    this.uiOpacity.opacity = 255 * (1 - rising / (this.duration - this.delay));
  }

  isEnd(): boolean {
    return this.elapsed > this.duration;
  }
}

registerComponent("RichToast", RichToast, [
  "duration",
  "delay",
  "uiOpacity",
  "richText",
  "outlineTransform",
  "innerTransform",
]);
