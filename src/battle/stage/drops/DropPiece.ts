/*
 * Carries one reward through its whole appearance, from a pop at the monster's position to a
 * flight into the bag, on a node that its owner reuses. Starting a piece places the node, then
 * begins the icon load, the glow load and the motion side by side, so the motion never waits for
 * assets. The motion ends by handing the piece back to the owner, which puts it to rest and either
 * pools or destroys it. Every visible trace of a drop therefore has to be reset either at rest or
 * at the next start.
 */
import { UICommonService } from "#data";
import { ClipPlayer, type GameNode, isValid, Opacity, type Point, Sprite, tween } from "#engine";
import { Context, GameUtil, LatestOnly, logger } from "#framework";
import { FLY_DURATION, FLY_FADE_RATIO, POP_DURATION, POP_JITTER_X, POP_PEAK_H, STILL_TIME } from "./config";
import type { DropTarget } from "./DropTarget";
import { loadQualityEffect } from "./qualityEffect";

const log = logger("DropItemSpawner");

const OPAQUE = 255;

export interface Drop {
  baseId: number;
  num: number;
  quality?: number;
}

/** Where a piece goes when it has rested, and when it has arrived. */
export interface DropOwner {
  readonly target: DropTarget | null;
  release(piece: DropPiece): void;
}

/** One reward on the battlefield: it pops out of the monster, rests, and flies into the bag. Reused for many drops. */
export class DropPiece {
  private readonly fade: Opacity;
  private readonly glow: GameNode | null;
  private readonly glowLoad: LatestOnly;
  private readonly destination: Point = { x: 0, y: 0 };

  constructor(
    readonly node: GameNode,
    private readonly owner: DropOwner,
  ) {
    this.fade = node.ensureComponent(Opacity);
    this.glow = node.child("dropEffect");
    this.glowLoad = new LatestOnly(node);
  }

  /** @param start in the space of `layer` */
  play(drop: Drop, layer: GameNode, start: Point, delaySec: number): void {
    const { node } = this;
    node.x = start.x;
    node.y = start.y;
    node.layer = layer.layer;
    node.active = true;
    layer.add(node);
    this.drawIcon(drop);
    this.playQualityEffect(drop).catch((error) => log.warn("播放掉落品质特效异常", error));
    this.pop(delaySec);
  }

  /** Takes the piece off the battlefield. */
  rest(): void {
    // A clip still loading would otherwise light the glow of a piece that is idle or already shows
    // another drop.
    this.glowLoad.cancel();
    this.glow?.getComponent(ClipPlayer)?.stop();
    if (this.glow) this.glow.active = false;
    this.node.active = false;
    this.node.detach();
  }

  /** The new icon may have to load first, and the previous reward's must not stand in for it. */
  private drawIcon({ baseId, num }: Drop): void {
    const icon = this.node.findByPath("commonItem/icon")?.getComponent(Sprite);
    if (icon) icon.frame = null;
    Context.requireService(UICommonService)
      .setIcon(this.node, baseId, num, { lb: "", bg: false })
      .catch((error) => log.warn("生成掉落物异常", error));
  }

  private async playQualityEffect({ baseId, quality }: Drop): Promise<void> {
    if (!this.glow) return;
    // Taken before the wait, so that a later drop or a rest during the load makes this call stop
    // at the check below.
    const isLatest = this.glowLoad.begin();
    const clip = await loadQualityEffect(baseId, quality);
    if (!clip || !isLatest()) return;
    const player = this.glow.ensureComponent(ClipPlayer);
    player.clips = [clip];
    player.defaultClip = clip;
    this.glow.active = true;
    player.play();
  }

  private pop(delaySec: number): void {
    // Each half of the arc covers half of the sideways shift: a draw of 40 moves the piece 20
    // while rising and 20 while falling. The height goes up by 120 and back down, so it lands at
    // its starting y.
    const halfWay = GameUtil.getRandomFloat(-POP_JITTER_X, POP_JITTER_X) / 2;
    // A delayed piece stays hidden until its turn, and a reused one needs its opacity back after
    // the last flight faded it to 0.
    this.fade.opacity = delaySec > 0 ? 0 : OPAQUE;
    tween(this.node, [
      { wait: delaySec },
      { call: () => (this.fade.opacity = OPAQUE) },
      { by: { x: halfWay, y: POP_PEAK_H }, sec: POP_DURATION / 2, ease: "sineOut" },
      { by: { x: halfWay, y: -POP_PEAK_H }, sec: POP_DURATION / 2, ease: "sineIn" },
      { wait: STILL_TIME },
      { call: () => this.flyToTarget() },
    ]);
  }

  private flyToTarget(): void {
    const { node, owner, destination } = this;
    // Read only now, as the owner's target can change or vanish while the piece rests; without one
    // the piece is released where it lies.
    const { target } = owner;
    const { parent, x: startX, y: startY } = node;
    if (!parent || !target || !isValid(target.node)) {
      owner.release(this);
      return;
    }
    // The progress is tweened instead of the position because the end point moves. Each step
    // blends from the fixed start to the target's current place, so x from 100 towards 300 is 200
    // at progress 0.5, and progress 1 lands on the target wherever it is.
    const flight = { progress: 0 };
    // 0.45 s times 0.4 gives 0.18 s of fading after 0.27 s at full opacity.
    const fadeSec = FLY_DURATION * FLY_FADE_RATIO;
    const fading = tween(this.fade, [{ wait: FLY_DURATION - fadeSec }, { to: { opacity: 0 }, sec: fadeSec }]);
    tween(flight, [{ to: { progress: 1 }, sec: FLY_DURATION, ease: "quadIn" }], {
      onStep() {
        // The target moves with the camera.
        parent.toLocal(target.node.worldX, target.node.worldY, destination);
        node.x = startX + (destination.x - startX) * flight.progress;
        node.y = startY + (destination.y - startY) * flight.progress;
      },
      onEnd: () => {
        // Stopped before the release, so that no fade runs on in a piece the owner may hand out
        // again.
        fading.stop();
        target.playPulse();
        owner.release(this);
      },
    });
  }
}
