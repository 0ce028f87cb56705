/*
 * Redraws the overview of parts when it is shown and when player, stage, inlay or equipment data
 * changes. Refreshes can overlap because they wait for data, so only the latest one may draw.
 */
import { registerComponent, type ScrollView } from "#engine";
import { BindViewModel, fillItems, GameEvent, LatestOnly, logger, ViewBase } from "#framework";
import { GemInlayListViewModel } from "./GemInlayListViewModel";
import { GemPartRow } from "./GemPartRow";

const log = logger("GemInlayListView");
const CHANGES = [
  GameEvent.PlayerInfoUpdate,
  GameEvent.PlayerStageIdUpdate,
  GameEvent.GemInlayListUpdate,
  GameEvent.PlayerEquipListUpdate,
  GameEvent.EquipListUpdate,
  GameEvent.EquipUpdate,
] as const;

/** The inlay page: one row for each equipment part. */
@BindViewModel(GemInlayListViewModel)
export class GemInlayListView extends ViewBase<GemInlayListViewModel> {
  scroll!: ScrollView;

  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    this.listen(CHANGES, () => this.refreshView());
  }

  override onShow(): void {
    this.refreshView();
  }

  private async refreshView(): Promise<void> {
    // Taken before the wait, so that a refresh started meanwhile makes this one outdated.
    const isLatest = this.rendering.begin();
    try {
      await this.viewModel.refreshData();
      if (isLatest()) fillItems(this.scroll.content, GemPartRow, this.viewModel.partList);
    } catch (error) {
      // The callers don't await the refresh, so a failure has to end here; the rows drawn before
      // stay.
      log.warn("刷新失败:", error);
    }
  }
}

registerComponent("GemInlayListView", GemInlayListView, ["scroll"]);
