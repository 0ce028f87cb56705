import { Box, type Opacity, type RichText, registerComponent } from "#engine";
import { ToastBase } from "./ToastBase";

/** Height of the newest toast above the middle of the screen. */
const SLOT_Y = 150;
const RISE_PER_SEC = 300;
/** The fraction of the distance to its place that a toast covers per second, while it is far away. */
const GLIDE = 6;
const OUTLINE_MARGIN = 40;
const INNER_MARGIN = 30;

/** A line of text that slides into place, makes room for newer ones, then rises and fades. */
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
  private height = 0;
  private _startY = SLOT_Y;

  override onLoad(): void {
    this.height = this.node.getComponent(Box)?.height ?? 0;
  }

  init(message: string): void {
    this.node.y = this._startY - this.height;
    this.richText.text = message;
    const width = this.richText.node.ensureComponent(Box).width;
    this.outlineTransform.width = width + OUTLINE_MARGIN;
    this.innerTransform.width = width + INNER_MARGIN;
  }

  onBeforeNewEnqueued(): void {
    this._startY += this.height;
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
