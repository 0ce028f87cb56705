/*
 * Loads a prefab, adds it to the overlay's node and keeps the parts that show progress. Until that
 * is done the fields are null, and showing or updating skips the picture. Afterwards `show` fades
 * it in late, while `showImmediate` makes it opaque at once.
 */
import { type Canvas, Label, Opacity, type Prefab, ProgressBar, stopTweens, tween } from "#engine";
import { ResUtil } from "../loading/ResUtil";
import { ViewLoadingUIBase } from "./ViewLoadingUIBase";

const PATIENCE_SEC = 1;
const FADE_SEC = 1;

/** Shows a progress bar, but only when loading takes noticeably long. */
export class CustomViewLoadingUI extends ViewLoadingUIBase {
  private progressBar: ProgressBar | null = null;
  private tipLabel: Label | null = null;
  private opacityComp: Opacity | null = null;
  /** Settles when the picture is in place. */
  readonly ready: Promise<void>;

  constructor(canvas: Canvas) {
    super(canvas);
    this.ready = ResUtil.loadResource("Loading/CustomViewLoadingUI", "prefab").then((prefab) => this.onReady(prefab));
  }

  private onReady(prefab: Prefab): void {
    const picture = prefab.create();
    this.node.add(picture);
    this.opacityComp = picture.ensureComponent(Opacity);
    this.opacityComp.opacity = 0;
    // Label and bar are both optional: `updateProgress` skips whichever is absent.
    this.tipLabel = picture.child("TipLabel")?.getComponent(Label) ?? null;
    this.progressBar = picture.child("ProgressBar")?.getComponent(ProgressBar) ?? null;
    this.updateProgress(0);
  }

  override show(): void {
    super.show();
    const fading = this.opacityComp;
    if (!fading) return;
    // A tween left from an earlier call would go on changing the opacity.
    stopTweens(fading);
    fading.opacity = 0;
    // Hidden again after 0.8 seconds, the picture was never visible; it is opaque after 2.
    tween(fading, [{ wait: PATIENCE_SEC }, { to: { opacity: 255 }, sec: FADE_SEC }]);
  }

  showImmediate(): void {
    this.node.active = true;
    if (!this.opacityComp) return;
    stopTweens(this.opacityComp);
    this.opacityComp.opacity = 255;
  }

  updateProgress(value: number): void {
    if (this.progressBar) this.progressBar.progress = value;
    // Rounded down, so 0.999 still reads 99% and 100% appears only at 1.
    if (this.tipLabel) this.tipLabel.text = `加载中...${Math.floor(value * 100)}%`;
  }
}
