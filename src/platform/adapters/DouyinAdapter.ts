/*
 * Fits the Douyin runtime to what `MiniGameAdapter` and the facade expect. It supplies the
 * runtime, the payment call and the credentials to the base class, and leaves the sidebar's state
 * to `DouyinSidebar`, which reports back through `track` and `log`. The runtime is looked up at
 * each use, so nothing here breaks when it is missing.
 */
import { debugLog, getGlobalMiniGameSdk } from "../PlatformUtils";
import type { SdkConfig } from "../SdkConfig";
import { type DouyinSidebarState, SdkPlatform, type SdkTrackEvent } from "../SdkTypes";
import { DouyinSidebar } from "./DouyinSidebar";
import { MiniGameAdapter } from "./MiniGameAdapter";
import type { DouyinRuntime, LoginAnswer } from "./miniGameRuntimes";

const DEFAULT_SHARE_TITLE = "Sorvane";

export class DouyinAdapter extends MiniGameAdapter<DouyinRuntime> {
  readonly platform = SdkPlatform.DouYin;
  protected readonly displayName = "抖音";
  private readonly sidebar: DouyinSidebar;

  constructor(private readonly _config: SdkConfig) {
    super();
    // Arrow functions keep `this` bound to the adapter when the sidebar calls them later.
    this.sidebar = new DouyinSidebar({ track: (event) => this.track(event), log: (...line) => this.log(...line) });
  }

  protected get sdk() {
    return getGlobalMiniGameSdk("tt");
  }

  protected get paymentCall() {
    return this.sdk?.pay;
  }

  protected credentialsOf({ code, anonymousCode, isLogin }: LoginAnswer) {
    return { code, anonymousCode, isLogin };
  }

  async init(): Promise<void> {
    const tt = this.sdk;
    // Without the runtime the start still succeeds, with nothing set up.
    if (!tt) return;
    this.sidebar.setupDouyinSidebarReturn(tt);
    // Only an explicit `false` turns the menu off; leaving the setting out keeps it on.
    if (this._config.enableShareMenu !== false) this.showShareMenu(tt);
    this.offerShareCard(tt);
    const { appId } = this._config;
    if (appId) this.track({ eventName: "sdk_init", params: { platform: this.platform, appId } });
  }

  track({ eventName, params = {} }: SdkTrackEvent): void {
    const tt = this.sdk;
    // Both channels get each event where the runtime has them; a missing one is passed over.
    tt?.reportAnalytics?.(eventName, params);
    tt?.reportEvent?.(eventName, params);
  }

  getDouyinSidebarState(): DouyinSidebarState {
    return this.sidebar.state;
  }

  navigateToDouyinSidebar(): boolean {
    const tt = this.sdk;
    return tt !== null && this.sidebar.navigateToDouyinSidebar(tt);
  }

  private showShareMenu(tt: DouyinRuntime): void {
    // The runtime can refuse through `fail` or by throwing. Either way it is only logged, so the
    // start goes on.
    try {
      tt.showShareMenu?.({
        success: (answer) => this.log("showShareMenu.success", answer),
        fail: (error) => this.log("showShareMenu.fail", error),
      });
    } catch (error) {
      this.log("showShareMenu.error", error);
    }
  }

  /** What other players see when this one shares the game. */
  private offerShareCard(tt: DouyinRuntime): void {
    const { shareTitle, shareImageUrl } = this._config;
    // Empty texts count as missing, so a title of "" becomes the default one.
    const card = { title: shareTitle || DEFAULT_SHARE_TITLE, imageUrl: shareImageUrl || "" };
    try {
      // Each share gets its own copy, so a change made to one can't reach the next.
      tt.onShareAppMessage?.(() => ({ ...card }));
    } catch (error) {
      this.log("onShareAppMessage.error", error);
    }
  }

  private log(action: string, data?: unknown): void {
    debugLog("DouyinAdapter", this._config.debug, action, data);
  }
}
