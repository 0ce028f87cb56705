import { app, registerComponent, view, Widget } from "#engine";

/** What a mini-game platform tells of its window, in its own pixels from the top. */
interface SystemInfo {
  windowHeight: number;
  safeArea?: { top: number; bottom: number };
}

interface MiniGame {
  getSystemInfoSync?(): SystemInfo;
  getMenuButtonBoundingClientRect?(): { bottom: number } | null | undefined;
}

const platform = globalThis as { wx?: MiniGame; tt?: MiniGame };

/**
 * A widget that keeps clear of notches and of the platform's menu button on mini-game platforms. Elsewhere it is the
 * plain one.
 */
export class QoWidget extends Widget {
  private static cachedInfo: SystemInfo | null = null;

  // Prefabs store these under their own names, so that no setter runs while one loads.
  _isTopSafeAreaAdapter = false;
  _isTopMenuButtonAdapter = false;
  _isBottomSafeAreaAdapter = false;

  get isTopSafeAreaAdapter(): boolean {
    return this._isTopSafeAreaAdapter;
  }

  set isTopSafeAreaAdapter(value: boolean) {
    this._isTopSafeAreaAdapter = value;
    this.alignTop = value;
  }

  get isTopMenuButtonAdapter(): boolean {
    return this._isTopMenuButtonAdapter;
  }

  set isTopMenuButtonAdapter(value: boolean) {
    this._isTopMenuButtonAdapter = value;
    this.alignTop = value;
  }

  get isBottomSafeAreaAdapter(): boolean {
    return this._isBottomSafeAreaAdapter;
  }

  set isBottomSafeAreaAdapter(value: boolean) {
    this._isBottomSafeAreaAdapter = value;
    this.alignBottom = value;
  }

  /** Fetched once for the whole run. */
  static get systemInfo(): SystemInfo | null {
    const source = app.host === "douyin" ? platform.tt : platform.wx;
    QoWidget.cachedInfo ??= source?.getSystemInfoSync?.() ?? null;
    return QoWidget.cachedInfo;
  }

  get systemInfo(): SystemInfo | null {
    return QoWidget.systemInfo;
  }

  /** Design units from the top of the view to the lower edge of the platform's menu button; 0 without one. */
  static get menuButtonBottom(): number {
    const info = QoWidget.systemInfo;
    const menuButton = (platform.wx ?? platform.tt)?.getMenuButtonBoundingClientRect?.();
    return info && menuButton ? (menuButton.bottom * view.height) / info.windowHeight : 0;
  }

  override start(): void {
    super.start();
    if (app.host !== "wechat" && app.host !== "douyin") return;
    if (this._isTopSafeAreaAdapter || this._isTopMenuButtonAdapter) this.top += this.getSafeAreaTop();
    if (this._isBottomSafeAreaAdapter) this.bottom += this.getSafeAreaBottom();
    if (this._isTopSafeAreaAdapter || this._isBottomSafeAreaAdapter) this.align();
  }

  getSafeAreaTop(): number {
    const info = this.systemInfo;
    if (!info?.safeArea) return 0;
    if (this._isTopSafeAreaAdapter) return (info.safeArea.top * view.height) / info.windowHeight;
    return this._isTopMenuButtonAdapter ? QoWidget.menuButtonBottom : 0;
  }

  getSafeAreaBottom(): number {
    const info = this.systemInfo;
    if (!info?.safeArea) return 0;
    return ((info.windowHeight - info.safeArea.bottom) * view.height) / info.windowHeight;
  }
}

registerComponent("QoWidget", QoWidget, [
  "_isTopSafeAreaAdapter",
  "_isTopMenuButtonAdapter",
  "_isBottomSafeAreaAdapter",
]);
