import { type GameNode, isValid, registerComponent, type Toggle, type ToggleGroup } from "#engine";
import { Context } from "../Context";
import { GameEvent } from "../events/GameEvent";
import { logger } from "../logging/logger";
import type { UIKey } from "./UIKey";
import { type IViewModel, ViewBase } from "./ViewBase";
import { ViewService } from "./ViewService";

export interface TabPage {
  key: UIKey;
  /** Default: {contentRoot}. */
  param?: object;
  /** The feature that must be open; needs a `featureGate`. */
  feature?: number;
}

/** What a host needs of the feature unlocks. */
export interface FeatureGate {
  isOpen(feature: number): boolean;
  showNotOpenTip(feature: number): unknown;
  refreshNodeList(entries: { node: GameNode; funcId: number }[]): unknown;
}

/**
 * Base of a screen with tabs whose pages are screens of their own. Exactly one page is open, that of the last accepted
 * tap, and no page outlives its host. A derived class lists its `pages` and calls `openTab` in `onCreate`.
 */
export abstract class TabHostView<VM extends IViewModel = IViewModel, Param extends object = object> extends ViewBase<
  VM,
  Param
> {
  /** Its check event calls `onTabChanged`. */
  tab!: ToggleGroup;
  contentRoot!: GameNode;

  /** In the order of the toggles. Two tabs may share a key and differ in `param`. */
  protected abstract readonly pages: readonly TabPage[];
  /** Screens that the pages open; every switch and the host's end close them. */
  protected readonly otherPages: readonly UIKey[] = [];
  /** The tab asked for last; its page may still be opening. */
  protected currentTab = 0;

  protected get featureGate(): FeatureGate | null {
    return null;
  }

  /** Runs at the start of every switch. */
  protected onTabChosen(_tab: number): void {}

  override create(): void {
    super.create();
    this.listen(GameEvent.FuncOpenListUpdate, () => this.refreshFuncOpenState());
    this.refreshFuncOpenState();
  }

  /** A refused tap selects the current tab again. */
  onTabChanged(toggle: Toggle): void {
    const tab = this.tab.toggles.indexOf(toggle);
    if (tab < 0 || tab === this.currentTab) return;
    if (this.admits(this.pages[tab])) this.openTab(tab);
    else this.selectCurrentToggle();
  }

  /** A whole switch enters the screen manager's queue at once, so switches never interleave and the last one wins. */
  async openTab(tab: number): Promise<void> {
    const screens = Context.requireService(ViewService);
    const page: TabPage | undefined = this.pages[tab];
    this.currentTab = tab;
    this.selectCurrentToggle();
    this.onTabChosen(tab);
    for (const key of this.pageKeys) if (key !== page?.key) screens.closeUI(key);
    if (!page) {
      logger(this.node.name).warn(`页签 ${tab} 暂未配置对应界面。`);
      return;
    }
    try {
      await screens.openUIInParent(page.key, this.contentRoot, page.param ?? { contentRoot: this.contentRoot });
    } catch (error) {
      // Closing the host while its page loads is no failure.
      if (isValid(this)) throw error;
    }
  }

  /** Greys or hides the tabs of closed features. */
  refreshFuncOpenState(): void {
    const entries = this.tab.toggles.map(({ node }, tab) => ({ node, funcId: this.pages[tab]?.feature ?? 0 }));
    this.featureGate?.refreshNodeList(entries);
  }

  /** Embedded pages are destroyed with the host's node. One that is embedded elsewhere by now belongs to the next host. */
  override onDestroy(): void {
    const screens = Context.requireService(ViewService);
    for (const key of this.pageKeys) {
      const page = screens.getUI(key);
      if (page && page.node.parent === screens.getLayerNode(page.type)) page.close();
    }
    super.onDestroy();
  }

  private get pageKeys(): Set<UIKey> {
    return new Set([...this.pages.map(({ key }) => key), ...this.otherPages]);
  }

  /** When the answer is false, the player has been told why. */
  private admits(page: TabPage | undefined): boolean {
    const gate = this.featureGate;
    if (page?.feature && gate && !gate.isOpen(page.feature)) {
      gate.showNotOpenTip(page.feature);
      return false;
    }
    return true;
  }

  private selectCurrentToggle(): void {
    const toggle: Toggle | undefined = this.tab.toggles[this.currentTab];
    if (toggle) toggle.checked = true;
  }
}

registerComponent("TabHostView", TabHostView, ["tab", "contentRoot"]);
