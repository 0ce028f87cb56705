/*
 * Lists the looks of one wing at a time on top of the shared appearance view. The start, a tab
 * change and the update events all go through `openTab`, which switches the model, refills the
 * list and resets the hero.
 */
import { registerComponent, type Toggle, type ToggleGroup } from "#engine";
import { BindViewModel, GameEvent } from "#framework";
import { AppearanceView } from "../appearance/AppearanceView";
import type { SkinItemData } from "../appearance/SkinItemData";
import { WING_TABS, type WingTab } from "../wing/WingTab";
import { type WingSkinParam, WingSkinViewModel } from "./WingSkinViewModel";

declare module "#framework" {
  interface ScreenParams {
    WingSkinView: WingSkinParam;
  }
}

/** Chooses the look of the hero's wings. */
@BindViewModel(WingSkinViewModel)
export class WingSkinView extends AppearanceView<WingSkinViewModel, WingSkinParam> {
  tab!: ToggleGroup;

  override onCreate(): void {
    super.onCreate();
    const { viewModel } = this;
    // Reopens the current tab, so a change in worn or owned looks also drops the selection.
    this.listen([GameEvent.PlayerEquipAppearanceWearUpdate, GameEvent.PlayerEquipAppearanceListUpdate], () =>
      this.openTab(viewModel.model.currentTab),
    );
    const tab = viewModel.tabOf(this.param);
    this.openTab(tab);
    // Comes after `openTab`: should checking the toggle call `onTabChanged`, the tab is already
    // current and the list is not loaded twice.
    this.tab.toggles[WING_TABS.indexOf(tab)].checked = true;
  }

  onTabChanged(toggle: Toggle): void {
    const tab = WING_TABS[this.tab.toggles.indexOf(toggle)];
    if (tab !== this.viewModel.model.currentTab) this.openTab(tab);
  }

  /**
   * Entries go to the list in the order in which the model built them.
   */
  protected showList(entries: SkinItemData[]): void {
    this.skinList.init(entries);
  }

  /** Ends with nothing selected and the hero as dressed. */
  private openTab(tab: WingTab): void {
    this.refreshSkinList(this.viewModel.model.switchTab(tab));
    this.hero.refreshRoleAppearance();
  }
}

registerComponent("WingSkinView", WingSkinView, ["tab"]);
