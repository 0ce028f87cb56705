import { BundleName } from "#data";
import { ClipPlayer, type Component, type GameNode, Sprite } from "#engine";
import { LatestOnly, loadPicture, ResUtil } from "#framework";

const FLAME_DELAY_SEC = 0.1;

/** The backdrop of the fight tab, which comes after the screen itself: a large picture and the fire in front of it. */
export class Hall {
  private static readonly getFlameAnimationClip = once(() =>
    ResUtil.loadBundleRes(BundleName.UI, "MainView/huoyan", "clip"),
  );

  private readonly loading: LatestOnly;

  constructor(
    private readonly picture: GameNode,
    private readonly flame: GameNode,
    private readonly view: Component,
  ) {
    this.loading = new LatestOnly(view);
    flame.active = false;
  }

  load(): void {
    const isLatest = this.loading.begin();
    loadPicture(this.picture.ensureComponent(Sprite), BundleName.UI, "MainView/bg/bg_zhujiemianchangjing", "keep");
    this.view.after(FLAME_DELAY_SEC, () => this.loadFlameAnimation(isLatest));
  }

  private async loadFlameAnimation(isLatest: () => boolean): Promise<void> {
    const clip = await Hall.getFlameAnimationClip();
    if (!clip || !isLatest()) return;
    const player = this.flame.ensureComponent(ClipPlayer);
    player.clips = [clip];
    player.defaultClip = clip;
    this.flame.active = true;
    player.play();
  }
}

/** Loaded once in a run; what is missing stays missing. */
function once<T>(load: () => Promise<T>): () => Promise<T | null> {
  let loading: Promise<T | null> | null = null;
  return () => {
    loading ??= load().catch(() => null);
    return loading;
  };
}
