/*
 * Shows the dungeon cards and rebuilds them on opening and whenever the player's dungeons change.
 * The view asks the model for the entries and hands them to the cards, which deal with taps
 * themselves.
 */
import { type GameNode, registerComponent } from "#engine";
import { BindModel, BindViewModel, fillItems, GameEvent, LatestOnly, ViewBase, ViewModelBase } from "#framework";
import { DungeonCard } from "./DungeonCard";
import { DungeonListModel } from "./DungeonListModel";

@BindModel(DungeonListModel)
export class DungeonListViewModel extends ViewModelBase<DungeonListModel> {}

/** The choice of dungeon. */
@BindViewModel(DungeonListViewModel)
export class DungeonListView extends ViewBase<DungeonListViewModel> {
  content!: GameNode;

  private readonly drawing = new LatestOnly(this);

  onCreate(): void {
    this.listen([GameEvent.DungeonListUpdate, GameEvent.DungeonUpdate], () => this.refreshView());
  }

  override onShow(): void {
    this.refreshView();
  }

  private async refreshView(): Promise<void> {
    const isLatest = this.drawing.begin();
    const cards = await this.viewModel.model.loadDungeonList();
    // Loads can overlap when updates arrive close together. Only the latest one fills the list, so
    // older progress cannot overwrite newer.
    if (isLatest()) fillItems(this.content, DungeonCard, cards);
  }
}

registerComponent("DungeonListView", DungeonListView, ["content"]);
