/*
 * Runs a list of weighted steps in order and publishes progress, tip and percentage through
 * observables that a screen can watch. A run starts only from Idle, ends in Completed or Failed,
 * and needs a reset before the next one. Steps can be added only while Idle, which keeps the total
 * weight fixed during a run. Callbacks are called after the final state and texts are set, so they
 * can read them from the model.
 */
import { BundleName } from "#data";
import { assets, clock, timers } from "#engine";
import { ModelBase, Observable } from "#framework";
import { opening } from "./opening";

/** One step of loading. */
export interface LoadItem {
  id: string;
  /** Shown while it runs. */
  name: string;
  /** Its share of the bar. */
  weight: number;
  /** A rejection ends the whole run. */
  loader(): Promise<unknown>;
}

export enum LoadingState {
  Idle = "idle",
  Loading = "loading",
  Completed = "completed",
  Failed = "failed",
}

const TAG = "LoadingModel";
const FIRST_TIP = "正在加载...";

export const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** Loads one thing after the other and tells how far it is. */
export class LoadingModel extends ModelBase {
  readonly progress = new Observable(0);
  readonly tipText = new Observable(FIRST_TIP);
  readonly progressText = new Observable("0%");
  readonly detailText = new Observable("");
  readonly retryVisible = new Observable(false);

  private readonly resources: LoadItem[] = [];
  /**
   * Points at the step under way. After a failure it stays on the step that failed; after a full
   * run it equals the number of steps, and the current name is empty.
   */
  private currentIndex = 0;
  private state = LoadingState.Idle;
  private totalWeight = 0;
  private loadedWeight = 0;
  private errorMessage = "";
  private startedAt = 0;
  private readonly completedCallbacks: (() => void)[] = [];
  private readonly failedCallbacks: ((message: string) => void)[] = [];

  constructor() {
    super();
    // The inner arrow puts off the request until the step's turn comes.
    const bundle = (name: string) => () => this.loadBundle(name);
    this.addResources([
      { id: "config", name: "加载游戏配置", weight: 1, loader: bundle(BundleName.Config) },
      { id: "audio", name: "加载音效资源", weight: 1, loader: bundle(BundleName.Audio) },
      { id: "common_bundle", name: "加载基础资源", weight: 1, loader: bundle(BundleName.Common) },
      { id: "ui", name: "加载UI框架", weight: 2, loader: bundle(BundleName.UI) },
      { id: "battle_bundle", name: "加载战斗资源包", weight: 2, loader: bundle(BundleName.Battle) },
      { id: "shader", name: "加载着色器", weight: 1, loader: () => this.lastFor(200) },
      { id: "logic", name: "加载游戏逻辑", weight: 1, loader: () => this.lastFor(800) },
    ]);
  }

  /** Resolves when the run has ended, well or badly. */
  async startLoading(): Promise<void> {
    if (this.state !== LoadingState.Idle) {
      this.logWarn(TAG, "加载已在进行中或已完成");
      return;
    }
    // The application's first start may have begun well before this call. The value is taken once,
    // so a later run counts from its own beginning.
    this.startedAt = opening.at ?? clock.now();
    opening.at = null;
    this.begin(LoadingState.Loading);
    try {
      for (; this.currentIndex < this.resources.length; this.currentIndex++) {
        await this.loadOne(this.resources[this.currentIndex]!);
      }
      this.state = LoadingState.Completed;
      this.setProgress(1);
      this.tipText.value = "加载完成";
      this.logProgress();
    } catch (error) {
      this.fail(messageOf(error));
      return;
    }
    for (const callback of this.completedCallbacks) this.guard("完成回调执行出错:", callback);
  }

  /** Makes another run possible. The steps and the callbacks stay. */
  reset(): void {
    this.begin(LoadingState.Idle);
    this.detailText.value = "";
    this.retryVisible.value = false;
    this.errorMessage = "";
    this.logProgress();
  }

  addResource(item: LoadItem): void {
    if (this.state !== LoadingState.Idle) {
      this.logWarn(TAG, "加载已开始，无法添加资源");
      return;
    }
    this.resources.push(item);
    this.totalWeight += item.weight;
  }

  addResources(items: readonly LoadItem[]): void {
    for (const item of items) this.addResource(item);
  }

  onCompleted(callback: () => void): void {
    this.completedCallbacks.push(callback);
  }

  onFailed(callback: (message: string) => void): void {
    this.failedCallbacks.push(callback);
  }

  /** @param value from 0 to 1; what lies beyond is cut off */
  setProgress(value: number): void {
    // 1.3 becomes 1 and "100%"; 0.456 gives "46%", while the observable keeps the unrounded 0.456.
    const ratio = Math.min(1, Math.max(0, value));
    this.progress.value = ratio;
    this.progressText.value = `${Math.round(ratio * 100)}%`;
  }

  getProgress(): number {
    return this.progress.value;
  }

  getTipText(): string {
    return this.tipText.value;
  }

  getState(): LoadingState {
    return this.state;
  }

  getErrorMessage(): string {
    return this.errorMessage;
  }

  /**
   * Hands out the live array, not a copy. Adding or removing entries through it leaves the total
   * weight as it was; addResource keeps both in step.
   */
  getResources(): LoadItem[] {
    return this.resources;
  }

  getCurrentResourceName(): string {
    return this.resources[this.currentIndex]?.name ?? "";
  }

  getProgressPercentage(): string {
    return this.progressText.value;
  }

  private begin(state: LoadingState): void {
    this.state = state;
    this.currentIndex = 0;
    this.loadedWeight = 0;
    this.setProgress(0);
    this.tipText.value = FIRST_TIP;
  }

  /**
   * The loader is called detached from its item, so it cannot reach it through `this`. A weight
   * counts only once its loader has resolved: of the built-in 9, the four steps up to the UI make
   * 5, shown as 56%.
   */
  private async loadOne({ name, weight, loader }: LoadItem): Promise<void> {
    this.tipText.value = name;
    await loader();
    this.loadedWeight += weight;
    // With a total of 0 the division would give NaN, so weightless steps fill the bar at once.
    this.setProgress(this.totalWeight > 0 ? this.loadedWeight / this.totalWeight : 1);
    this.logProgress();
  }

  /**
   * Leaves progress and index alone, so the screen still shows how far the run came.
   */
  private fail(message: string): void {
    this.state = LoadingState.Failed;
    this.errorMessage = message;
    this.tipText.value = `加载失败: ${message}`;
    for (const callback of this.failedCallbacks) this.guard("失败回调执行出错:", () => callback(message));
  }

  /**
   * Keeps a throwing callback from holding back those after it. Only synchronous errors are
   * caught, as the callback's result is not awaited.
   */
  private guard(text: string, callback: () => void): void {
    try {
      callback();
    } catch (error) {
      this.logError(TAG, text, error);
    }
  }

  /** Lets the player see the last steps, unless loading has taken that long by itself. */
  private async lastFor(ms: number): Promise<void> {
    // The waits count from the same start, so they overlap: steps of 200 and 800 last 800 ms
    // together, not 1000. If 650 ms have passed, 150 are left.
    const left = this.startedAt + ms - clock.now();
    // Even a timer of 0 would wait for a frame, and the first frames are the slowest.
    if (left > 0) await new Promise<void>((done) => timers.after(left, done));
  }

  private async loadBundle(name: string): Promise<void> {
    try {
      await assets.loadBundle(name);
    } catch (error) {
      this.logError(TAG, `加载${name} Bundle失败:`, error);
      // This text ends up in the tip and with the failure callbacks; the cause keeps the first
      // error.
      throw new Error(`加载${name} Bundle失败: ${messageOf(error)}`, { cause: error });
    }
    this.logInfo(TAG, `${name} Bundle加载成功`);
  }

  private logProgress(): void {
    this.logInfo(TAG, `进度: ${this.progressText.value} - ${this.tipText.value}`);
  }
}
