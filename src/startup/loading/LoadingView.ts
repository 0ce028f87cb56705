/*
 * Connects the labels, bar and retry button of the loading screen to its view model. Hot-update
 * events go to the view model, it changes the observables, and the observers here write into the
 * nodes. onCreate sets the first texts, then subscribes, and only then starts the loading, so that
 * the first changes are not missed. The retry click calls the update service directly instead of
 * going through the view model.
 */
import { type GameNode, isValid, type Label, Opacity, type ProgressBar, registerComponent, tween } from "#engine";
import {
  type ArgsOf,
  BindViewModel,
  Context,
  EventTrigger,
  GameEvent,
  type Observable,
  ResUtil,
  ViewBase,
} from "#framework";
import { TITLE_SCENE } from "../scene/TitleScene";
import { HotUpdateService } from "../update/HotUpdateService";
import { LoadingViewModel } from "./LoadingViewModel";

const FADE_SEC = 0.25;

/** The first screen: what is being updated and loaded, and how far it is. */
@BindViewModel(LoadingViewModel)
export class LoadingView extends ViewBase<LoadingViewModel> {
  /**
   * These nodes may be missing: they start as null, and the code that writes to them skips a null.
   */
  tipLabel: Label | null = null;
  progressBar: ProgressBar | null = null;
  progressLabel: Label | null = null;
  detailLabel: Label | null = null;
  retryNode: GameNode | null = null;
  bg: GameNode | null = null;

  /**
   * Holds one closure for each subscription made by watch; event handlers added by hear are not in
   * it.
   */
  private readonly undo: (() => void)[] = [];

  onCreate(): void {
    const { viewModel } = this;
    this.showProgress(0);
    write(this.tipLabel, "正在初始化...");
    write(this.progressLabel, "0%");
    write(this.detailLabel, "");
    this.showRetry(false);
    viewModel.logInfo("LoadingView", "UI 初始化完成");

    this.watch(viewModel.progress, (value) => this.showProgress(value));
    this.watch(viewModel.tipText, (text) => write(this.tipLabel, text));
    this.watch(viewModel.progressText, (text) => write(this.progressLabel, text));
    this.watch(viewModel.detailText, (text) => write(this.detailLabel, text));
    this.watch(viewModel.retryVisible, (visible) => this.showRetry(visible));

    this.hear(GameEvent.HotUpdateCheckStart, () => viewModel.onHotUpdateCheckStart());
    this.hear(GameEvent.HotUpdateNewVersionFound, (version) => viewModel.onHotUpdateNewVersionFound(version));
    this.hear(GameEvent.HotUpdateAlreadyUpToDate, (version) => viewModel.onHotUpdateAlreadyUpToDate(version));
    this.hear(GameEvent.HotUpdateProgress, (snapshot) => viewModel.onHotUpdateProgress(snapshot));
    this.hear(GameEvent.HotUpdateBundleComplete, (version) => viewModel.onHotUpdateBundleComplete(version));
    this.hear(GameEvent.HotUpdateAllComplete, () => viewModel.onHotUpdateAllComplete());
    this.hear(GameEvent.HotUpdateFailed, (failure) => viewModel.onHotUpdateFailed(failure));
    this.hear(GameEvent.HotUpdateNeedRestart, () => viewModel.onHotUpdateNeedRestart());

    // Runs synchronously up to its first await and sets a tip on the way, hence its place after
    // the subscriptions.
    viewModel.startLoading();
    void this.showScenery();
  }

  override onDestroy(): void {
    for (const end of this.undo) end();
    super.onDestroy();
  }

  /** Only the update runs once more, and never two of them. */
  async onRetryClick(): Promise<void> {
    const service = Context.getService(HotUpdateService);
    if (!service || service.running) return;
    // Set on the node itself, not through retryVisible, whose value stays as it was.
    this.showRetry(false);
    try {
      const { needRestart } = await service.checkAndUpdate();
      // Restarts at once, whereas the update during the start leaves a short pause for the last
      // line.
      if (needRestart) service.restartGame();
    } catch {
      // The service has logged it.
      this.showRetry(true);
    }
  }

  /** Loading need not wait for the pictures behind it. */
  private async showScenery(): Promise<void> {
    const prefab = await ResUtil.loadResource(TITLE_SCENE.path, "prefab");
    // The screen may have closed while the prefab was loading.
    if (!this.bg || !isValid(this.bg)) return;
    const scenery = prefab.create();
    this.bg.add(scenery);
    const opacity = scenery.ensureComponent(Opacity);
    // Set in the same turn as the node is added, so no frame shows the picture at full strength
    // before the fade.
    opacity.opacity = 0;
    tween(opacity, [{ to: { opacity: 255 }, sec: FADE_SEC, ease: "sineOut" }]);
  }

  private watch<T>(observable: Observable<T>, observer: (value: T) => void): void {
    observable.on(observer);
    // off gets the same function object as on, which is why the closure keeps it.
    this.undo.push(() => observable.off(observer));
  }

  private hear<E extends GameEvent>(event: E, handler: (...args: ArgsOf<E>) => void): void {
    EventTrigger.on(event, handler, this);
  }

  private showProgress(value: number): void {
    if (this.progressBar) this.progressBar.progress = Math.min(1, Math.max(0, value));
  }

  private showRetry(visible: boolean): void {
    if (this.retryNode) this.retryNode.active = visible;
  }
}

function write(label: Label | null, text: string): void {
  if (label) label.text = text;
}

registerComponent("LoadingView", LoadingView, [
  "tipLabel",
  "progressBar",
  "progressLabel",
  "detailLabel",
  "retryNode",
  "bg",
]);
