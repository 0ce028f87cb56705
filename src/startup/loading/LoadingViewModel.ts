/*
 * Takes the start of the game through fixed stages: server data, package update, maintenance
 * check, then the model's loading, after which the log-in screen opens. Two of the stages can end
 * the run early by returning true. Update and loading use the model's observables in turn: update
 * events write them through show, and the model resets progress and tip when its own run begins. A
 * failed update does not stop the way into the game, while an error in another stage ends the run
 * with a text in the tip.
 */
import { timers } from "#engine";
import {
  BindModel,
  Context,
  closeScreen,
  EventTrigger,
  GameEvent,
  type HotUpdateProgress,
  type Observable,
  openScreen,
  preloadScreen,
  ViewKeys,
  ViewModelBase,
  ViewService,
} from "#framework";
import { StartupService } from "../StartupService";
import { HotUpdateService } from "../update/HotUpdateService";
import { PackageUpdateState } from "../update/PackageUpdateState";
import { LoadingModel, type LoadingState, messageOf } from "./LoadingModel";
import { requestBundles } from "./requestBundles";
import { UpdateProgress } from "./UpdateProgress";

const TAG = "LoadingViewModel";
/** Long enough to read the last line. */
const LAST_LINE_MS = 500;

/** The way from the first picture to the log-in screen. */
@BindModel(LoadingModel)
export class LoadingViewModel extends ViewModelBase<LoadingModel> {
  /**
   * These are the model's own observables, not copies, so a write on either side shows on both.
   * The initialisers need the model to be set once super() returns.
   */
  readonly progress: Observable<number> = this.model.progress;
  readonly tipText: Observable<string> = this.model.tipText;
  readonly progressText: Observable<string> = this.model.progressText;
  readonly detailText: Observable<string> = this.model.detailText;
  readonly retryVisible: Observable<boolean> = this.model.retryVisible;

  private started = false;
  private disposed = false;
  /**
   * Set once a restart is announced; until the next check it keeps a failure from offering the
   * retry button.
   */
  private restarts = false;
  private update = new UpdateProgress();

  constructor() {
    super();
    // Registered once, here: the model keeps its callbacks over a reset, so retry need not add
    // them again. The preload of the log-in screen gets a head start during the pause of 500 ms.
    this.model.onCompleted(() => {
      this.logInfo(TAG, "加载完成");
      void preloadScreen(ViewKeys.LoginView);
      timers.after(LAST_LINE_MS, () => this.openLogin());
    });
    this.model.onFailed((message) => this.logError(TAG, "加载失败:", message));
  }

  /** A new start of the game has its own loading screen, which this one must not end. */
  override dispose(): void {
    // The pending timer is not cancelled; openLogin looks at this flag when it fires.
    this.disposed = true;
  }

  startLoading(): void {
    if (this.started) {
      this.logWarn(TAG, "加载已启动");
      return;
    }
    this.started = true;
    void this.run();
  }

  /** All of it once more. */
  retry(): void {
    this.started = false;
    // The model starts only from Idle, so the reset has to come first.
    this.model.reset();
    this.startLoading();
  }

  getProgress(): number {
    return this.model.getProgress();
  }

  getTipText(): string {
    return this.model.getTipText();
  }

  getProgressPercentage(): string {
    return this.model.getProgressPercentage();
  }

  getState(): LoadingState {
    return this.model.getState();
  }

  private async run(): Promise<void> {
    try {
      // 1. The servers and the announcement.
      this.tipText.value = "正在获取服务器信息...";
      this.model.setProgress(0);
      await Context.getService(StartupService)?.preloadStartupData();

      // 2. Newer packages, where there are any.
      if (await this.updatePackages()) return;

      // 3. A closed game ends here.
      if (await this.stopForMaintenance()) return;

      // 4. What the game starts with; then comes the log-in.
      this.detailText.value = "";
      // A failed update may have left the button on the screen.
      this.retryVisible.value = false;
      // The bundles are all requested before the model waits for the first, so its steps go one by
      // one over loads that overlap.
      requestBundles();
      await this.model.startLoading();
    } catch (error) {
      this.logError(TAG, "启动加载流程异常:", error);
      this.tipText.value = `启动失败: ${messageOf(error)}`;
    }
  }

  /** True when the application is about to begin anew. */
  private async updatePackages(): Promise<boolean> {
    const service = Context.getService(HotUpdateService);
    if (!service) {
      this.logWarn(TAG, "HotUpdateService 未注册，跳过热更新");
      return false;
    }
    try {
      service.init({ packageUrl: Context.getService(StartupService)?.hotUpdatePackageUrl ?? "", enableLog: true });
      this.tipText.value = "正在检查资源更新...";
      this.logInfo(TAG, "开始热更新检查...");
      const { needRestart } = await service.checkAndUpdate();
      if (needRestart) {
        this.logInfo(TAG, "主包已更新，即将重启...");
        // Travels through the view, which hands it to onHotUpdateNeedRestart, so the tip is set
        // before the pause that precedes the restart.
        EventTrigger.dispatch(GameEvent.HotUpdateNeedRestart);
        timers.after(LAST_LINE_MS, () => service.restartGame());
        return true;
      }
      this.logInfo(TAG, "热更新检查完成");
    } catch (error) {
      // Errors from init and from the check both end here, and false lets the loading go on.
      this.logWarn(TAG, "热更新检查失败，继续进游戏:", error);
    }
    return false;
  }

  private async stopForMaintenance(): Promise<boolean> {
    const startup = Context.getService(StartupService);
    // A missing service counts as open.
    if (!startup?.shouldBlockLoginByServerState()) return false;
    this.tipText.value = "服务器维护中";
    const notice = startup.getStartupAnnouncement();
    await Context.requireService(ViewService).openUI(ViewKeys.AnnouncementView, { notice });
    this.logInfo(TAG, "服务器维护，已打开公告界面");
    return true;
  }

  /** Screens open and close in the order asked for, so this one stays until the other is there. */
  private openLogin(): void {
    if (this.disposed) return;
    try {
      openScreen(ViewKeys.LoginView);
      this.logInfo(TAG, "已打开登录界面");
      closeScreen(ViewKeys.LoadingView);
      this.logInfo(TAG, "已关闭加载界面");
    } catch (error) {
      this.logError(TAG, "打开登录界面或关闭加载界面失败:", error);
    }
  }

  // What the update says

  onHotUpdateCheckStart(): void {
    // Each check starts from empty sums; after a retry, a package of 10 MB would otherwise count
    // as 20.
    this.update = new UpdateProgress();
    this.restarts = false;
    this.show("正在检查资源更新...", 0);
  }

  onHotUpdateNewVersionFound(version: { bundleName: string; totalBytes: number; totalFiles?: number }): void {
    const { bundleName, totalBytes, totalFiles } = version;
    this.update.find(bundleName, totalBytes);
    this.show(`发现新版本，开始下载 ${bundleName}...`, this.update.ratio, this.update.sizeLine(totalFiles));
  }

  onHotUpdateAlreadyUpToDate(_version: { bundleName: string }): void {
    this.show("已是最新版本", this.update.ratio);
  }

  onHotUpdateProgress(snapshot: HotUpdateProgress): void {
    const { bundleName, state, sucFiles, totalFiles, extractDoneBytes, extractTotalBytes } = snapshot;
    if (state === PackageUpdateState.Extracting) {
      // Unpacking has its own scale and leaves the download sums alone: 30 of 40 bytes give 0.75
      // and "75%", and a total of 0 gives 0.
      const ratio = extractTotalBytes > 0 ? Math.min(1, extractDoneBytes / extractTotalBytes) : 0;
      this.show(`正在解压 ${bundleName}...`, ratio, `解压中... (${Math.round(ratio * 100)}%)`);
      return;
    }
    this.update.advance(snapshot);
    const tip = `正在下载 ${bundleName}... (${sucFiles}/${totalFiles})`;
    this.show(tip, this.update.ratio, this.update.transferLine());
  }

  onHotUpdateBundleComplete({ bundleName }: { bundleName: string }): void {
    this.update.complete(bundleName);
    // Without a known size the line would read "0 B / 0 B", so it is left out.
    const detail = this.update.hasTotal ? this.update.transferLine() : "";
    this.show(`${bundleName} 更新完成`, this.update.ratio, detail);
  }

  onHotUpdateAllComplete(): void {
    this.show("资源更新完成", 1);
  }

  onHotUpdateFailed({ bundleName }: { bundleName: string }): void {
    this.show(`${bundleName} 更新失败`, this.update.ratio, "网络异常，可点击重试", !this.restarts);
  }

  onHotUpdateNeedRestart(): void {
    this.restarts = true;
    this.show("更新完成，即将重启...", 1);
  }

  /**
   * Writes everything together, so an omitted detail clears the old line and an omitted retry
   * hides the button.
   */
  private show(tip: string, progress: number, detail = "", retry = false): void {
    this.tipText.value = tip;
    this.model.setProgress(progress);
    this.detailText.value = detail;
    this.retryVisible.value = retry;
  }
}
