/*
 * Shows the reward bands of one area, with a tab for each kind of settlement. A new area or tab is
 * first written to the model through the view model, and then draw loads the matching rows.
 */
import { type Label, registerComponent, type Toggle, type ToggleGroup } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, type QoScrollView, ViewBase } from "#framework";
import { type ArenaRankRewardRow, ArenaRankRewardTab } from "./ArenaRankRewardModel";
import { ArenaRankRewardViewModel } from "./ArenaRankRewardViewModel";

/**
 * Either spelling is accepted; arena_id wins if both are given.
 */
interface ArenaRankRewardParam {
  arena_id?: number;
  arenaId?: number;
}

declare module "#framework" {
  interface ScreenParams {
    ArenaRankRewardView: ArenaRankRewardParam;
  }
}

/**
 * In the order of the toggles, because a toggle's index selects its tab.
 */
const TABS = [ArenaRankRewardTab.Day, ArenaRankRewardTab.Settle];

/** What each rank of an area earns at the daily settlement and at the end of a stage. */
@BindViewModel(ArenaRankRewardViewModel)
export class ArenaRankRewardView extends ViewBase<ArenaRankRewardViewModel, ArenaRankRewardParam> {
  tab!: ToggleGroup;
  list!: QoScrollView<ArenaRankRewardRow>;
  tip!: Label;

  /**
   * Null before the first call, so that even area 0 is drawn once.
   */
  private shownArenaId: number | null = null;
  private readonly drawing = new LatestOnly(this);

  onCreate(): void {
    this.listen(GameEvent.ArenaInfoUpdate, ({ info }) => this.showArea(info?.area_id ?? 0));
  }

  override onShow(): void {
    this.showArea(this.param.arena_id ?? this.param.arenaId ?? 0);
  }

  onTabChanged(toggle: Toggle): void {
    const tab = TABS[this.tab.toggles.indexOf(toggle)];
    // An unknown toggle has index -1 and finds no tab.
    if (!tab) return;
    this.viewModel.switchTab(tab);
    this.draw();
  }

  private showArea(arenaId: number): void {
    // Repeated arena info for the same area must not throw the player back to the first tab.
    if (arenaId === this.shownArenaId) return;
    this.shownArenaId = arenaId;
    this.viewModel.init(arenaId);
    // Brings the toggle in line with the Day tab that init has just selected.
    this.tab.toggles[0].checked = true;
    this.draw();
  }

  private async draw(): Promise<void> {
    const isLatest = this.drawing.begin();
    const rows = await this.viewModel.model.loadRewardList();
    // After a quick tab switch, the rows of the earlier tab are dropped here.
    if (!isLatest()) return;
    this.list.init(rows);
    this.tip.text = this.viewModel.tipText;
  }
}

registerComponent("ArenaRankRewardView", ArenaRankRewardView, ["tab", "list", "tip"]);
