import { assets, files } from "#engine";
import { EventTrigger, GameEvent, type HotUpdateProgress, logger } from "#framework";
import type { UpdateManager, Updater } from "./downloader";
import { PackageDownloads } from "./PackageDownloads";
import { FAILURES, PackageUpdateState } from "./PackageUpdateState";
import { MAIN_PACKAGE, REMOTE_SUB_BUNDLES } from "./packages";
import { readSearchPaths } from "./searchPaths";
import { settlePackages } from "./settle";
import { defaultRootOf, install, isGathered, tempOf } from "./storage";

export type HotUpdateProgressSnapshot = HotUpdateProgress;

export interface HotUpdateConfig {
  /** The folder on the update server that holds the packages. */
  packageUrl: string;
  /** Default true. */
  enableLog?: boolean;
  /** Where updated files go; "hot-update" in the application's own folder without it. */
  storageDirPath?: string;
}

const log = logger("HotUpdateService");

/** Brings the native application's packages up to date before the game starts. No package that fails stops the others. */
export class HotUpdateService {
  private _inited = false;
  private _running = false;
  private _mainNeedRestart = false;
  /** The main package has only now got its newest files, so what runs is older. */
  private runsOldCode = false;
  private mainUpdater: Updater | null = null;
  private subUpdaters = new Map<string, Updater>();

  constructor(
    private readonly manager: UpdateManager = new PackageDownloads({
      mainPackage: MAIN_PACKAGE,
      publicKey: import.meta.env?.VITE_UPDATE_KEY ?? "",
    }),
  ) {}

  /** True in the native application only. */
  static isPlatformSupported(): boolean {
    return Boolean(files?.writableDir);
  }

  get inited(): boolean {
    return this._inited;
  }

  get running(): boolean {
    return this._running;
  }

  get mainNeedRestart(): boolean {
    return this._mainNeedRestart;
  }

  /** Only the first call counts. */
  init(config: HotUpdateConfig): void {
    if (this._inited) return;
    if (!files || !HotUpdateService.isPlatformSupported()) {
      log.info("当前平台不支持原生热更新（编辑器/浏览器），已跳过初始化");
      this._inited = true;
      return;
    }
    const { packageUrl, enableLog = true } = config;
    const localRoot = config.storageDirPath ?? defaultRootOf(files);
    this.settleFiles(localRoot);
    this.restoreSearchPaths();
    this.manager.init({ packageUrl, enableLog, localRoot });
    this._inited = true;
    log.info("初始化完成, packageUrl=", packageUrl);
  }

  /** One package after the other. Rejects when it is not the time for it, or when the main package breaks. */
  async checkAndUpdate(): Promise<{ needRestart: boolean }> {
    if (!this._inited) throw new Error("[HotUpdateService] 未初始化，请先调用 init()");
    if (!HotUpdateService.isPlatformSupported()) {
      log.info("当前平台不支持热更新，跳过");
      return { needRestart: false };
    }
    if (this._running) throw new Error("[HotUpdateService] 热更新流程已在执行");
    this._running = true;
    this._mainNeedRestart = this.runsOldCode;
    log.info("开始热更新检查流程");
    try {
      await this.updateMain();
      for (const name of REMOTE_SUB_BUNDLES) await this.updateSub(name);
      EventTrigger.dispatch(GameEvent.HotUpdateAllComplete);
      log.info("热更新流程全部完成, needRestart=", this._mainNeedRestart);
      return { needRestart: this._mainNeedRestart };
    } catch (error) {
      log.error("热更新流程异常:", error);
      throw error;
    } finally {
      this._running = false;
    }
  }

  /** Puts the main package in place and begins the application anew. */
  restartGame(): void {
    log.info("执行热更重启");
    this.mainUpdater?.destroy();
    for (const updater of this.subUpdaters.values()) updater.destroy();
    this.mainUpdater = null;
    this.subUpdaters.clear();
    this.moveMainPackage();
    this.restoreSearchPaths();
    this.manager.restart();
  }

  private async updateMain(): Promise<void> {
    const updater = this.manager.getUpdater(MAIN_PACKAGE);
    this.mainUpdater = updater;
    EventTrigger.dispatch(GameEvent.HotUpdateCheckStart);
    const state = await this.update(MAIN_PACKAGE, updater);
    if (state === PackageUpdateState.Succeeded) this._mainNeedRestart = true;
  }

  private async updateSub(name: string): Promise<void> {
    try {
      const updater = this.manager.getUpdater(name);
      this.subUpdaters.set(name, updater);
      log.info(`开始检查子包: ${name}`);
      const state = await this.update(name, updater);
      // The music and the first overlays have loaded some of it already.
      if (state === PackageUpdateState.Succeeded) assets.forgetBundle(name);
    } catch (error) {
      log.warn(`子包 ${name} 热更异常，跳过:`, error);
    }
  }

  /** Checks and downloads. Resolves with the state that ends the package. */
  private update(name: string, updater: Updater): Promise<PackageUpdateState> {
    return new Promise((end, fail) => {
      updater.observe(() => {
        try {
          if (!this.follow(name, updater)) return;
          updater.dropObservers();
          end(updater.state);
        } catch (error) {
          updater.dropObservers();
          fail(error);
        }
      });
      updater.check();
    });
  }

  /** Tells the screen what happens. True when the package has ended. */
  private follow(bundleName: string, updater: Updater): boolean {
    const { state, totalBytes, totalFiles } = updater;
    const isMain = bundleName === MAIN_PACKAGE;
    if (state === PackageUpdateState.NewVersionFound) {
      EventTrigger.dispatch(GameEvent.HotUpdateNewVersionFound, { bundleName, totalBytes, totalFiles });
      updater.download();
      return false;
    }
    if (state === PackageUpdateState.Downloading || state === PackageUpdateState.Extracting) {
      EventTrigger.dispatch(GameEvent.HotUpdateProgress, snapshotOf(bundleName, updater));
      return false;
    }
    if (state === PackageUpdateState.UpToDate) {
      log.info(isMain ? "主包已是最新版本" : `子包 ${bundleName} 已是最新版本`);
      EventTrigger.dispatch(GameEvent.HotUpdateAlreadyUpToDate, { bundleName });
      return true;
    }
    if (state === PackageUpdateState.Succeeded) {
      log.info(isMain ? "主包下载完成，需重启生效" : `子包 ${bundleName} 下载完成`);
      EventTrigger.dispatch(GameEvent.HotUpdateBundleComplete, { bundleName });
      return true;
    }
    if (!FAILURES.has(state)) return false;
    log.warn(isMain ? "主包热更新失败，继续流程:" : `子包 ${bundleName} 热更失败:`, PackageUpdateState[state]);
    EventTrigger.dispatch(GameEvent.HotUpdateFailed, { bundleName, state });
    return true;
  }

  /** The boot script has done this for the default folder, unless it failed. */
  private settleFiles(root: string): void {
    const changed = settlePackages(files!, root, (...values) => log.warn(...values));
    for (const name of changed) assets.forgetBundle(name);
    this.runsOldCode = changed.includes(MAIN_PACKAGE);
  }

  private moveMainPackage(): void {
    if (!files || !HotUpdateService.isPlatformSupported()) return;
    const root = this.manager.localRoot;
    try {
      if (!isGathered(files, root, MAIN_PACKAGE)) {
        log.info("主包下载目录不存在，跳过文件搬运");
        return;
      }
      const count = install(files, root, MAIN_PACKAGE);
      log.info(`主包文件搬运完成: ${count} 个文件, ${tempOf(root, MAIN_PACKAGE)} → ${root}`);
    } catch (error) {
      // The rest goes over when the application starts.
      log.warn("主包文件搬运失败:", error);
    }
  }

  private restoreSearchPaths(): void {
    if (!files || !HotUpdateService.isPlatformSupported()) return;
    try {
      const paths = readSearchPaths(files);
      if (!paths) return;
      files.searchPaths = paths;
      log.info("已恢复搜索路径:", paths);
    } catch (error) {
      log.warn("恢复搜索路径失败:", error);
    }
  }
}

function snapshotOf(bundleName: string, updater: Updater): HotUpdateProgressSnapshot {
  return {
    bundleName,
    state: updater.state,
    totalBytes: updater.totalBytes,
    downloadedBytes: updater.downloadedBytes,
    totalFiles: updater.totalFiles,
    sucFiles: updater.sucFiles.length,
    failedFiles: updater.failedFiles.length,
    downloadSpeed: updater.downloadSpeed,
    remainTime: updater.remainTime,
    extractTotalBytes: updater.extractTotalBytes,
    extractDoneBytes: updater.extractDoneBytes,
  };
}
