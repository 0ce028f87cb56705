/*
 * Hosts the merge page and the inlay overview as tabs, starts on the merge page and passes each
 * tab choice through the view model to the model.
 */
import { registerComponent } from "#engine";
import { BindViewModel, TabHostView, ViewKeys } from "#framework";
import { GemUITab } from "./GemUIModel";
import { GemUIViewModel } from "./GemUIViewModel";

/** The gem tab of the main screen: merging and the inlay overview. */
@BindViewModel(GemUIViewModel)
export class GemUIView extends TabHostView<GemUIViewModel> {
  /**
   * Must stay in the order of GemUITab, whose values serve as the tab indexes.
   */
  protected readonly pages = [{ key: ViewKeys.GemCompositeView }, { key: ViewKeys.GemInlayListView }];
  protected override readonly otherPages = [ViewKeys.GemDesView];

  onCreate(): void {
    this.openTab(GemUITab.Composite);
  }

  protected override onTabChosen(tab: GemUITab): void {
    this.viewModel.switchTab(tab);
  }
}

registerComponent("GemUIView", GemUIView);
