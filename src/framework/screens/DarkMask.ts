/*
 * Darkens with a single black pixel as its picture. Showing fades it in, hiding makes it
 * transparent at once, and both first stop the tween under way so that it can't overrule them.
 */
import { type Canvas, isValid, Opacity, Sprite, SpriteFrame, stopTweens, Texture, tween } from "#engine";
import { MaskType, UIMaskBase } from "./UIMaskBase";

const FADE_SEC = 0.2;
/** Alpha of the picture and opacity of the node: the two multiply. */
const DARKNESS = 200;

export class DarkMask extends UIMaskBase {
  override readonly maskType = MaskType.Dark;
  private readonly opacity: Opacity;

  constructor(canvas: Canvas) {
    super(canvas);
    const sprite = this.node.addComponent(Sprite);
    sprite.frame = SpriteFrame.fromTexture(Texture.fromPixels(1, 1, new Uint8Array([0, 0, 0, DARKNESS])));
    sprite.frame.texture.makeResident();
    this.updateSize();
    this.opacity = this.node.ensureComponent(Opacity);
    this.opacity.opacity = 0;
  }

  override onShow(): void {
    // The component may already have been destroyed with its node.
    if (!isValid(this.opacity)) return;
    stopTweens(this.opacity);
    // Ends at 200/255 of 200/255, about 62% black.
    tween(this.opacity, [{ to: { opacity: DARKNESS }, sec: FADE_SEC }]);
  }

  override onHide(): void {
    if (!isValid(this.opacity)) return;
    stopTweens(this.opacity);
    this.opacity.opacity = 0;
  }
}
