/*
 * Loads the relic list on opening and after each relic event, then fills the grid from the model.
 * The view model gives a scroll target for the first finished load and -1 afterwards.
 */
import { registerComponent } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, type QoScrollView, ViewBase } from "#framework";
import { RelicsViewModel } from "./RelicsViewModel";

/** All relics in a grid; a tap activates one that the player has found. */
@BindViewModel(RelicsViewModel)
export class RelicsView extends ViewBase<RelicsViewModel> {
  scrollView!: QoScrollView;

  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    this.listen([GameEvent.RelicsListUpdate, GameEvent.RelicsUpdate], () => this.refreshView());
    this.refreshView();
  }

  private async refreshView(): Promise<void> {
    const { viewModel } = this;
    const isLatest = this.rendering.begin();
    await viewModel.model.refreshRelicsList();
    // Two events close together start two loads, and only the newer one may fill the grid and use
    // up the opening index.
    if (!isLatest()) return;
    this.scrollView.init(viewModel.model.relicsDataList);
    const index = viewModel.takeOpeningIndex();
    if (index >= 0) this.scrollView.scrollToIndex(index, "start");
  }
}

registerComponent("RelicsView", RelicsView, ["scrollView"]);
