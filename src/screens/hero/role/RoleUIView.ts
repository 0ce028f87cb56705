/*
 * Hosts the three hero pages and picks the equipment page on creation. Switching is left to
 * `TabHostView`; this class supplies the page list and the feature gate, and records the chosen
 * tab in the model.
 */
import { FuncOpenId, FuncOpenService } from "#data";
import { registerComponent } from "#engine";
import { BindViewModel, Context, TabHostView, type TabPage, ViewKeys } from "#framework";
import { RoleUITab } from "./RoleUIModel";
import { RoleUIViewModel } from "./RoleUIViewModel";

/** The hero tab of the main screen: equipment, relics and runes, each a page of its own. */
@BindViewModel(RoleUIViewModel)
export class RoleUIView extends TabHostView<RoleUIViewModel> {
  /**
   * The order must match `RoleUITab`, whose values index this array. The bag has no `feature`, so
   * it names no condition for opening.
   */
  protected readonly pages: readonly TabPage[] = [
    { key: ViewKeys.BagView },
    { key: ViewKeys.RelicsView, feature: FuncOpenId.Relics },
    { key: ViewKeys.RuneUI, feature: FuncOpenId.Rune },
  ];

  protected override get featureGate() {
    return Context.getService(FuncOpenService);
  }

  onCreate(): void {
    this.openTab(RoleUITab.Equip);
  }

  protected override onTabChosen(tab: RoleUITab): void {
    this.viewModel.switchTab(tab);
  }
}

registerComponent("RoleUIView", RoleUIView);
