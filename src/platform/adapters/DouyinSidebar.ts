/*
 * Keeps what is known of the Douyin sidebar and serves it as a snapshot through `state`. Setup
 * listens for returns, reads how the game was launched and asks the platform about the sidebar. It
 * may be run repeatedly, since the listener and the question are each guarded by a flag. Answers
 * may come later through callbacks, so `lastError` holds the latest failure rather than that of a
 * particular call.
 */
import { EventTrigger, GameEvent } from "#framework";
import { stringifyPlatformError } from "../PlatformUtils";
import type { DouyinSidebarState, SdkTrackEvent } from "../SdkTypes";
import type { DouyinRuntime, DouyinShowOptions } from "./miniGameRuntimes";

/**
 * Lent by the adapter, so that this class needs neither the configuration nor the runtime's
 * analytics.
 */
interface Reports {
  track(event: SdkTrackEvent): void;
  log(action: string, data?: unknown): void;
}

/**
 * Finds out once per run whether the platform has a sidebar, leads the player there and notices a return
 * through it. `SidebarUpdate` tells the screens that the answer is there.
 */
export class DouyinSidebar {
  private checked = false;
  private available = false;
  private entered = false;
  private isListening = false;
  private lastShowOptions: DouyinShowOptions | null = null;
  private lastError = "";

  constructor(private readonly reports: Reports) {}

  get state(): DouyinSidebarState {
    return {
      checked: this.checked,
      available: this.available,
      enteredFromSidebar: this.entered,
      lastShowOptions: this.lastShowOptions,
      lastError: this.lastError,
    };
  }

  setupDouyinSidebarReturn(tt: DouyinRuntime): void {
    this.bindDouyinSidebarOnShow(tt);
    this.readDouyinLaunchOptions(tt);
    this.checkDouyinSidebarScene(tt);
  }

  /** True when the navigation has started; a refusal that comes later shows in `state.lastError` only. */
  navigateToDouyinSidebar(tt: DouyinRuntime): boolean {
    // Makes sure that the listener is in place before the player leaves, even if the adapter's
    // start found no runtime.
    this.setupDouyinSidebarReturn(tt);
    if (!tt.navigateToScene) {
      this.fail("navigateToScene.unavailable", "navigateToScene unavailable");
      return false;
    }
    try {
      tt.navigateToScene({
        scene: "sidebar",
        success: (answer) => {
          this.lastError = "";
          this.reports.log("navigateToScene.sidebar.success", answer);
        },
        fail: (error) => this.fail("navigateToScene.sidebar.fail", error),
      });
      // Reached as soon as the call returns without throwing, whatever the callbacks say.
      return true;
    } catch (error) {
      this.fail("navigateToScene.sidebar.error", error);
      return false;
    }
  }

  private bindDouyinSidebarOnShow(tt: DouyinRuntime): void {
    if (this.isListening || !tt.onShow) return;
    try {
      tt.onShow((options) => this.recordDouyinShowOptions(options));
      // Set only after `onShow` has accepted the listener, so a call that threw is tried again at
      // the next setup, while a successful one is never doubled.
      this.isListening = true;
      this.reports.log("onShow.sidebar.bound");
    } catch (error) {
      this.fail("onShow.sidebar.error", error);
    }
  }

  private readDouyinLaunchOptions(tt: DouyinRuntime): void {
    try {
      this.recordDouyinShowOptions(tt.getLaunchOptionsSync?.());
    } catch (error) {
      // Only logged: `lastError` stays as it was, and the check for the sidebar still follows.
      this.reports.log("getLaunchOptionsSync.error", error);
    }
  }

  private recordDouyinShowOptions(options?: DouyinShowOptions | null): void {
    // A show without options says nothing about the way in, so the last known one stands.
    if (!options) return;
    const { scene, location, launch_from } = options;
    this.lastShowOptions = options;
    // Judged anew each time: a return with `launch_from` "search" sets it back to false.
    this.entered = location === "sidebar_card" && launch_from === "homepage";
    if (!this.entered) return;
    this.reports.track({ eventName: "douyin_sidebar_return", params: { scene, location, launch_from } });
  }

  private checkDouyinSidebarScene(tt: DouyinRuntime): void {
    if (this.checked) return;
    // Set before the question goes out, so a second setup doesn't ask again while the answer is
    // pending. It stays true after a failure too, so there is no second attempt.
    this.checked = true;
    this.lastError = "";
    if (!tt.checkScene) {
      this.endCheck("checkScene.unavailable", "checkScene unavailable");
      return;
    }
    try {
      tt.checkScene({
        scene: "sidebar",
        success: (answer) => {
          // Only a plain "no" counts: some runtimes answer without the field.
          this.available = (answer?.isExist ?? answer?.data?.isExist) !== false;
          this.lastError = "";
          this.reports.log("checkScene.sidebar.success", answer);
          // Sent after the fields are set, so a listener that reads `state` at once sees the new
          // answer.
          EventTrigger.dispatch(GameEvent.SidebarUpdate);
        },
        fail: (error) => this.endCheck("checkScene.sidebar.fail", error),
      });
    } catch (error) {
      this.endCheck("checkScene.sidebar.error", error);
    }
  }

  /**
   * For a check that brought no answer: the sidebar counts as missing, and the screens are told so
   * they needn't go on waiting.
   */
  private endCheck(action: string, error: unknown): void {
    this.available = false;
    this.fail(action, error);
    EventTrigger.dispatch(GameEvent.SidebarUpdate);
  }

  /**
   * Leaves `available` alone, because a failed navigation doesn't mean that the sidebar is gone.
   */
  private fail(action: string, error: unknown): void {
    this.lastError = stringifyPlatformError(error);
    this.reports.log(action, error);
  }
}
