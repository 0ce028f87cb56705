/*
 * Turns trigger events into a queue of group numbers and works it off with a single asynchronous
 * loop. For each group it reads the steps from the table, polls until the first step's screen is
 * ready, then opens the overlay and awaits its closing. A trigger that arrives meanwhile only
 * joins the queue, and the running loop picks it up.
 */
import { TableReaderService } from "#data";
import type { GuideRow } from "#data/rows";
import { scenes, type Timer, timers } from "#engine";
import { Context, EventTrigger, GameEvent, logger, ViewKeys, ViewService } from "#framework";
import { isAutoBattleOn, VIEW_ROOT } from "./guideTargets";

const log = logger("GuideService");
const QUEUE_INTERVAL = 200;

/**
 * Runs the tutorial groups that the server triggers, one at a time and in their order. It opens no screen of the game:
 * a group waits until the player has reached its first one with the automatic loop off, and all later groups wait
 * behind it.
 */
export class GuideService {
  static readonly VIEW_ROOT = VIEW_ROOT;

  private _pendingQueue: number[] = [];
  private _isProcessingQueue = false;
  /** The automatic loop has held up the queue since it was last empty. */
  private _isHeldUp = false;
  private _queueTimer: Timer | null = null;
  private _destroyed = false;

  constructor() {
    EventTrigger.on(GameEvent.GuideTrigger, this.onGuideTrigger, this);
  }

  onGuideTrigger({ group }: { group?: number }): void {
    if (!group || group < 0) {
      log.warn("无效的引导组:", group);
      return;
    }
    this._pendingQueue.push(group);
    // Sampled at each trigger and kept once true, also for the groups queued after this one.
    this._isHeldUp ||= isAutoBattleOn();
    log.info(`引导组 ${group} 加入队列，当前队列: ${this._pendingQueue.join(",")}`);
    void this.processQueue();
  }

  destroy(): void {
    // The loop may be suspended in an await here. Should it resume, the flag keeps the current
    // group from opening its overlay and the emptied queue ends the loop.
    this._destroyed = true;
    EventTrigger.off(GameEvent.GuideTrigger, this.onGuideTrigger, this);
    this._queueTimer?.cancel();
    this._isProcessingQueue = false;
    this._pendingQueue = [];
  }

  private async processQueue(): Promise<void> {
    if (this._isProcessingQueue || this._destroyed) return;
    this._isProcessingQueue = true;
    while (this._pendingQueue.length > 0) await this.runGuideGroup(this._pendingQueue.shift()!);
    // No await lies between the last check of the queue and these resets, so no trigger can slip
    // in unprocessed.
    this._isProcessingQueue = false;
    this._isHeldUp = false;
  }

  private async runGuideGroup(group: number): Promise<void> {
    // A failing group is logged and dropped here, so the loop goes on with the next one.
    try {
      const steps = await this.loadGuideSteps(group);
      if (steps.length === 0) {
        log.warn(`引导组 ${group} 没有配置步骤`);
        return;
      }
      await this.waitFirstStepViewReady(group, steps[0]);
      if (!this._destroyed) await this.startGuide(group, steps);
    } catch (error) {
      log.error(`引导组 ${group} 执行失败:`, error);
    }
  }

  private async loadGuideSteps(group: number): Promise<GuideRow[]> {
    const rows = await Context.requireService(TableReaderService).read("base_guide");
    // The filter makes a new array, so sorting leaves the reader's own rows in their order.
    return rows.filter((row) => row.group === group).sort((a, b) => a.step - b.step);
  }

  private async waitFirstStepViewReady(group: number, first: GuideRow): Promise<void> {
    const viewPath = first.view_path?.trim();
    // Without a view path there is nothing to poll for; the overlay itself still waits for the
    // target and for the loop to be off.
    if (!viewPath) return;
    const path = VIEW_ROOT + viewPath;
    if (!scenes.at(path)?.shown) log.info(`引导组 ${group} 等待首步视图: "${path}"`);
    while (!scenes.at(path)?.shown || isAutoBattleOn()) {
      if (this._destroyed) return;
      await this.delayQueuePolling();
    }
    log.info(`引导组 ${group} 首步视图已就绪: "${path}"`);
  }

  /** Ends when the overlay is gone. */
  private startGuide(group: number, steps: GuideRow[]): Promise<void> {
    log.info(`打开引导, group=${group}, steps=${steps.length}`);
    return new Promise((onClosed, reject) => {
      const param = { group, steps, isHeldUp: this._isHeldUp, onClosed };
      // If opening fails, the rejection ends up in runGuideGroup, and the queue moves on instead
      // of waiting for onClosed.
      Context.requireService(ViewService).openUI(ViewKeys.GuideView, param).catch(reject);
    });
  }

  private delayQueuePolling(): Promise<void> {
    this._queueTimer?.cancel();
    return new Promise((resolve) => {
      this._queueTimer = timers.after(QUEUE_INTERVAL, resolve);
    });
  }
}
