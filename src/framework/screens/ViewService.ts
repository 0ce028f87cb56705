import { assets, type Canvas, type GameNode, isValid, type Prefab, touches } from "#engine";
import { findCanvas } from "../findCanvas";
import { DarkMask } from "./DarkMask";
import { DefaultViewUILoading } from "./DefaultViewUILoading";
import type { ParamArgs, UIKey } from "./UIKey";
import { UILayers } from "./UILayers";
import { ViewBase } from "./ViewBase";
import type { ViewLoadingUIBase } from "./ViewLoadingUIBase";
import { ViewState, ViewType } from "./viewEnums";

interface OpenScreen {
  key: UIKey;
  view: ViewBase;
}

interface ViewServiceConfig {
  ViewLoadingUIClass: new (canvas: Canvas) => ViewLoadingUIBase;
}

/**
 * Opens and closes every screen, one at a time in the order asked for, and keeps the one dim mask right beneath the
 * newest popup. The bundle of a screen must have been loaded before.
 *
 * The queue ends with the scene: nothing in it runs or settles after a reload, so code that awaits a screen of the old
 * scene stops there and cannot go on in the new one.
 */
export class ViewService {
  private readonly _canvas: Canvas;
  private readonly _layers: UILayers;
  private readonly _viewLoadingUI: ViewLoadingUIBase;
  private _maskUI: DarkMask;
  /** In order of first opening. */
  private _viewCaches: OpenScreen[] = [];
  private _openChain: Promise<unknown> = Promise.resolve();

  constructor(config: ViewServiceConfig = { ViewLoadingUIClass: DefaultViewUILoading }) {
    const canvas = findCanvas();
    if (!canvas) throw new Error("[ViewService] 当前场景中未找到 Canvas 节点，无法初始化。");
    this._canvas = canvas;
    this._layers = new UILayers(canvas);
    this._maskUI = this.createMaskUI();
    this._viewLoadingUI = new config.ViewLoadingUIClass(canvas);
    this.getLayerNode(ViewType.LOADING).add(this._viewLoadingUI.node);
  }

  /** An open screen comes to the front with its new `param` and is shown again. */
  openUI<Param>(key: UIKey<Param>, ...[param]: ParamArgs<NoInfer<Param>>): Promise<ViewBase> {
    return this.enqueue(() => this._doOpen(key, param ?? {}));
  }

  /** Opens the screen as a page of another one. */
  async openUIInParent<Param>(
    key: UIKey<Param>,
    parent: GameNode | null | undefined,
    ...[param]: ParamArgs<NoInfer<Param>>
  ): Promise<ViewBase> {
    if (!parent || !isValid(parent)) throw noParent(key);
    return this.enqueue(() => this._doOpen(key, param ?? {}, parent));
  }

  closeUI(key: UIKey): Promise<void> {
    return this.enqueueClose((screen) => screen.key === key);
  }

  closeView(view: ViewBase): Promise<void> {
    return this.enqueueClose((screen) => screen.view === view);
  }

  /** Closes whatever else is open when its turn comes, the newest first. */
  closeAllExcept(kept: readonly UIKey[]): Promise<void> {
    return this.enqueue(async () => {
      const others = this._viewCaches.filter(({ key }) => !kept.includes(key));
      for (const other of others.reverse()) this._doClose((screen) => screen === other);
    });
  }

  /** A screen that was destroyed without being closed must not leave its mask behind. */
  onViewDestroyed(view: ViewBase): void {
    if (view.state !== ViewState.DISMISS_END) this.updateMask();
  }

  getUI(key: UIKey): ViewBase | null {
    this.dropGoneScreens();
    return this._viewCaches.find((screen) => screen.key === key)?.view ?? null;
  }

  getLayerNode(type: ViewType): GameNode {
    return this._layers.getLayerNode(type);
  }

  getViewLoadingUI(): ViewLoadingUIBase {
    return this._viewLoadingUI;
  }

  /** Forgets the screen without hiding it. */
  remove(view: ViewBase): void {
    const at = this._viewCaches.findLastIndex((screen) => screen.view === view);
    if (at >= 0) this._viewCaches.splice(at, 1);
  }

  /**
   * Runs `operation` when all earlier ones have settled. The promise is the caller's own: if it is ignored, its
   * failure reaches the global error capture.
   */
  private enqueue<T>(operation: () => Promise<T>): Promise<T> {
    const run = this._openChain.then(() => this.haltIfSceneEnded() ?? operation());
    this._openChain = run.catch(() => {});
    return run.finally(() => this.haltIfSceneEnded());
  }

  /** Null while the scene lives; afterwards a promise that never settles. */
  private haltIfSceneEnded(): Promise<never> | null {
    return isValid(this._canvas.node) ? null : new Promise(() => {});
  }

  private enqueueClose(matches: (screen: OpenScreen) => boolean): Promise<void> {
    return this.enqueue(async () => this._doClose(matches));
  }

  private _doClose(matches: (screen: OpenScreen) => boolean): void {
    const at = this._viewCaches.findLastIndex(matches);
    if (at < 0) return;
    const [{ view }] = this._viewCaches.splice(at, 1);
    touches.ignoreDoubleTap(view.node);
    try {
      if (isValid(view.node)) view.hide();
    } finally {
      this.updateMask();
    }
  }

  private async _doOpen(key: UIKey, param: object, parent?: GameNode): Promise<ViewBase> {
    const open = this.getUI(key);
    const view = open ?? (await this.make(key));
    if (parent && !isValid(parent)) throw noParent(key);
    try {
      this.place(view, parent ?? this.getLayerNode(view.type));
      view.param = param;
      if (!open) {
        this._viewCaches.push({ key, view });
        view.manager = this;
        view.create();
      }
      view.show();
      return view;
    } catch (error) {
      // Discard a screen whose creation failed; one that was open before stays.
      if (!open) {
        this.remove(view);
        view.node.destroy();
      }
      throw error;
    } finally {
      this.updateMask();
    }
  }

  private place(view: ViewBase, parent: GameNode): void {
    // Before it is added, since that may already align the root's widget.
    if (view.node.parent === null) {
      view.node.x = 0;
      view.node.y = 0;
      view.node.z = 0;
    }
    parent.add(view.node);
  }

  private async make(key: UIKey): Promise<ViewBase> {
    const prefab = await this.loadViewPrefab(key);
    await this.haltIfSceneEnded();
    const view = prefab.create().getComponent(ViewBase);
    if (!view) throw new Error(`[ViewService] 预制体 ${key.path} 上未找到 ViewBase 组件。`);
    return view;
  }

  private async loadViewPrefab(key: UIKey): Promise<Prefab> {
    const bundle = assets.bundle(key.bundle);
    if (!bundle) throw new Error(`[ViewService] 未找到 bundle: ${key.bundle}`);
    this._viewLoadingUI.show();
    try {
      return await bundle.load(key.path, "prefab", (done, total) => this._viewLoadingUI.updateProgress(done / total));
    } catch (error) {
      throw new Error(`[ViewService] 加载 prefab 失败: ${key.path}`, { cause: error });
    } finally {
      this._viewLoadingUI.hide();
    }
  }

  private dropGoneScreens(): void {
    this._viewCaches = this._viewCaches.filter((screen) => isValid(screen.view.node));
  }

  private getTopMaskViewCache(): OpenScreen | null {
    this.dropGoneScreens();
    const isDimmed = ({ view }: OpenScreen) => view.type === ViewType.POPUP || view.type === ViewType.DIALOG;
    return this._viewCaches.findLast(isDimmed) ?? null;
  }

  private updateMask(): void {
    const mask = this.ensureMaskUI();
    if (!mask) return;
    const popup = this.getTopMaskViewCache()?.view.node;
    if (!popup?.parent) {
      mask.node.active = false;
      mask.onHide();
      return;
    }
    mask.updateSize(popup.parent);
    mask.node.active = true;
    // Taking the mask out moves everything above it down by one.
    mask.node.siblingIndex = mask.node.siblingIndex < popup.siblingIndex ? popup.siblingIndex - 1 : popup.siblingIndex;
    mask.onShow();
  }

  /** The mask is destroyed with the page that last held it, and is then created anew. */
  private ensureMaskUI(): DarkMask | null {
    if (!isValid(this._canvas.node)) return null;
    if (!this._maskUI.isValid()) this._maskUI = this.createMaskUI();
    return this._maskUI;
  }

  private createMaskUI(): DarkMask {
    const mask = new DarkMask(this._canvas);
    mask.node.on("click", this.maskClick, this);
    return mask;
  }

  private maskClick(): void {
    const top = this.getTopMaskViewCache();
    if (top?.view.state !== ViewState.READY || !top.view.IsMaskClickable) return;
    touches.ignoreDoubleTap(this._maskUI.node);
    this.closeUI(top.key);
  }
}

function noParent(key: UIKey): Error {
  return new Error(`[ViewService] openUIInParent 需要传入有效父节点: ${key.path}`);
}
