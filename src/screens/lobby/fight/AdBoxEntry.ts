import { BundleName, PlayerPrefService } from "#data";
import { Box, type Component, type GameNode, isValid, stopTweens, tween } from "#engine";
import { Context, DateUtil, LatestOnly, logger, ResUtil } from "#framework";
import type { t_ad_box } from "#protocol";

const log = logger("FightUIView");

const AD_BOX_BOB_HEIGHT = 18;
/** Seconds up and down. */
const AD_BOX_BOB_PERIOD = 1.2;
/** Seconds from side to side. */
const CROSSING_SEC = 9.6;

interface Flight {
  /** Where the chest flies, from side to side. */
  sky: GameNode;
  /** Whose life and timers this shares. */
  view: Component;
  canShow(offer?: t_ad_box | null): Promise<boolean>;
  open(): void;
}

/** A winged chest that crosses the sky while the server offers one. */
export class AdBoxEntry {
  private readonly rendering: LatestOnly;
  private chest: GameNode | null = null;
  private offer?: t_ad_box | null;

  constructor(private readonly flight: Flight) {
    this.rendering = new LatestOnly(flight.view);
  }

  /** @param offer without it the stored one */
  async refresh(offer?: t_ad_box | null): Promise<void> {
    const isLatest = this.rendering.begin();
    const isShown = getAdBoxRemainSeconds(offer) > 0 && (await this.flight.canShow(offer));
    if (!isLatest()) return;
    if (!isShown) {
      this.clear();
      return;
    }
    this.offer = offer;
    this.flight.view.every(0, this.clearWhenOver);
    if (!this.chest) await this.launch(isLatest);
  }

  readonly clear = (): void => {
    this.flight.view.cancel(this.clearWhenOver);
    this.rendering.cancel();
    this.chest?.destroy();
    this.chest = null;
  };

  /** Hot. Asks the server's clock, because neither frames nor timers count the time that a phone sleeps. */
  private readonly clearWhenOver = (): void => {
    if (getAdBoxRemainSeconds(this.offer) === 0) this.clear();
  };

  private async launch(isLatest: () => boolean): Promise<void> {
    try {
      const prefab = await ResUtil.loadBundleRes(BundleName.UI, "AdBox/box", "prefab");
      if (!isLatest() || !isValid(this.flight.sky)) return;
      const chest = prefab.create();
      this.flight.sky.add(chest);
      chest.on("end", this.flight.open);
      this.chest = chest;
      fly(chest, this.flight.sky.ensureComponent(Box));
    } catch (error) {
      log.warn("加载广告宝箱失败:", error);
    }
  }
}

/** Goes by the server's clock. */
function getAdBoxRemainSeconds(offer?: t_ad_box | null): number {
  const end = (offer ?? Context.requireService(PlayerPrefService).adBox)?.end_timestamp ?? 0;
  return Math.max(0, end - Math.floor(DateUtil.now() / 1000));
}

/** From side to side, mirrored on the way right, and up and down all the while. */
function fly(chest: GameNode, sky: Box): void {
  stopTweens(chest);
  const reach = chest.ensureComponent(Box).width / 2;
  const left = -sky.width * sky.anchorX + reach;
  const right = sky.width * (1 - sky.anchorX) - reach;
  const { y, scaleX } = chest;
  const start = Math.min(Math.max(chest.x, left), right);
  chest.x = start;
  const half = CROSSING_SEC / 2;
  tween(
    chest,
    [
      { set: { scaleX: -scaleX } },
      { to: { x: right }, sec: half },
      { set: { scaleX } },
      { to: { x: left }, sec: CROSSING_SEC },
      { set: { scaleX: -scaleX } },
      { to: { x: start }, sec: half },
    ],
    { repeat: Number.POSITIVE_INFINITY },
  );
  tween(
    chest,
    [
      { to: { y: y + AD_BOX_BOB_HEIGHT }, sec: AD_BOX_BOB_PERIOD / 2, ease: "sineOut" },
      { to: { y: y - AD_BOX_BOB_HEIGHT }, sec: AD_BOX_BOB_PERIOD / 2, ease: "sineIn" },
    ],
    { repeat: Number.POSITIVE_INFINITY },
  );
}
