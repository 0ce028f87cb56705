/*
 * Shows the latest state of a recovery on top of a picture that loads in its own time. The state,
 * the call to show and the picture may come in any order: each of them ends in applyStatus, which
 * writes the kept state to the parts that exist by then. The button leads out through the Relogin
 * port and starts no reconnect itself.
 */
import { type Canvas, type GameNode, Label, type Prefab, stopTweens, tween } from "#engine";
import { Context, logger, ResUtil, ViewLoadingUIBase } from "#framework";
import { Relogin } from "../ports";
import type { ReconnectOverlay, ReconnectState } from "./ReconnectState";

const log = logger("ReConnectView");

/** Covers everything while the session recovers, and offers to log in again when that has failed. */
export class ReConnectViewUI extends ViewLoadingUIBase implements ReconnectOverlay {
  /**
   * This and the parts below are null until the picture is loaded, and stay so if it fails or
   * lacks them. Each use has to allow for that.
   */
  private loadingNode: GameNode | null = null;
  private titleLabel: Label | null = null;
  private statusLabel: Label | null = null;
  private retryButton: GameNode | null = null;
  private retryButtonLabel: Label | null = null;
  /**
   * Lets a picture or state that arrives while the overlay is hidden be applied without starting
   * the spinner.
   */
  private _visible = false;
  private _statusSnapshot: ReconnectState = {
    statusText: "正在尝试重新连接...",
    attempt: 0,
    isRecovering: false,
    canRetry: false,
  };
  /** Settles when the picture is in place, or when there is none: then this only takes the touches. */
  readonly ready: Promise<void>;

  constructor(canvas: Canvas) {
    super(canvas);
    this.node.name = "ReConnectViewUI";
    this.ready = ResUtil.loadResource("Loading/ReConnect", "prefab")
      .then((prefab) => this.onReady(prefab))
      .catch((error) => log.warn("加载重连预制体失败:", error));
  }

  updateStatus(state: ReconnectState): void {
    // Kept by reference: a caller that changes the object later changes what the next applyStatus
    // shows.
    this._statusSnapshot = state;
    this.applyStatus();
  }

  override show(): void {
    this._visible = true;
    // Goes before applyStatus, because the spinner turns only if its node counts as shown by then.
    super.show();
    this.applyStatus();
  }

  override hide(): void {
    this._visible = false;
    // The tween repeats without end, so nothing else would stop it while the overlay is hidden.
    if (this.loadingNode) stopTweens(this.loadingNode);
    super.hide();
  }

  /** Nobody knows how far a recovery is. */
  updateProgress(): void {}

  private onReady(prefab: Prefab): void {
    const picture = prefab.create();
    this.node.add(picture);
    this.loadingNode = picture.child("img-jiazai");
    this.titleLabel = labelOf(picture.child("titleLabel"));
    this.statusLabel = labelOf(picture.child("statusLabel"));
    this.retryButton = picture.child("retryBtn");
    this.retryButtonLabel = labelOf(this.retryButton?.child("Label"));
    this.retryButton?.on("end", this.onRetry, this);
    // Catches up with a state or a show that came during the load.
    this.applyStatus();
  }

  private onRetry(): void {
    // Without a registered Relogin the tap has no effect.
    Context.getService(Relogin)?.relogin("reconnect max retry");
  }

  private applyStatus(): void {
    const { statusText, attempt, canRetry } = this._statusSnapshot;
    setText(this.titleLabel, "网络连接中断");
    // Attempt 2 adds the line "第 2 次尝试"; at 0 the status stands alone.
    setText(this.statusLabel, attempt > 0 ? `${statusText}\n第 ${attempt} 次尝试` : statusText);
    setText(this.retryButtonLabel, "重新登录");
    // The button and the spinner exclude each other: one asks the player to act, the other to
    // wait.
    if (this.retryButton) this.retryButton.active = canRetry;
    if (this.loadingNode) this.playLoadingAnim(this.loadingNode, !canRetry);
  }

  private playLoadingAnim(spinner: GameNode, spins: boolean): void {
    spinner.active = spins;
    // Every status update comes through here. Without the stop, a second update would add a second
    // tween and the spinner would turn at double speed.
    stopTweens(spinner);
    if (this._visible && spinner.shown) tween(spinner, [{ by: { angle: -360 }, sec: 1 }], { repeat: Infinity });
  }
}

const labelOf = (node: GameNode | null | undefined): Label | null => node?.getComponent(Label) ?? null;

function setText(label: Label | null, text: string): void {
  if (label) label.text = text;
}
