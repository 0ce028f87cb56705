import { registerComponent } from "#engine";
import { BindViewModel, closeScreen, preloadScreen, TabHostView, ViewKeys } from "#framework";
import { RuneUITab } from "./RuneUIModel";
import { RuneUIViewModel } from "./RuneUIViewModel";

/** The rune tab of the hero screen: bag, forge and strengthening, one page at a time. */
@BindViewModel(RuneUIViewModel)
export class RuneUIView extends TabHostView<RuneUIViewModel> {
  protected readonly pages = [
    { key: ViewKeys.RuneBag },
    { key: ViewKeys.RuneCompose },
    { key: ViewKeys.RuneStrengthen },
  ];
  protected override readonly otherPages = [ViewKeys.RuneBreak];

  onCreate(): void {
    // A tap on the open tab is no switch, but leads back from the decomposition page all the same.
    this.tab.toggles[RuneUITab.Bag].node.on("end", () => closeScreen(ViewKeys.RuneBreak));
    this.openTab(RuneUITab.Bag);
    for (const key of [...this.pages.map((page) => page.key), ...this.otherPages, ViewKeys.RuneDes]) preloadScreen(key);
  }

  protected override onTabChosen(tab: RuneUITab): void {
    this.viewModel.switchTab(tab);
  }
}

registerComponent("RuneUIView", RuneUIView);
