/*
 * Shows the abyss layers with the tip, the attempts and the advert attempts, and redraws them on
 * show and on each of three player updates. A refresh first lets the model load and settle its
 * selection, then reads all texts and entries from the view model. A tap on a layer skips that
 * reload and changes only the two cells concerned and the tip.
 */
import { type Label, type RichText, registerComponent } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, type QoScrollView, ViewBase } from "#framework";
import { Dungeon2ListItem } from "./Dungeon2ListItem";
import { type Dungeon2LayerItemData, Dungeon2ListViewModel } from "./Dungeon2ListViewModel";

/** The layers of the abyss, of which any that is reached can be entered. */
@BindViewModel(Dungeon2ListViewModel)
export class Dungeon2ListView extends ViewBase<Dungeon2ListViewModel> {
  scrollView!: QoScrollView<Dungeon2LayerItemData>;
  levelTip!: RichText;
  times!: Label;
  addtimes!: Label;

  private items: Dungeon2LayerItemData[] = [];
  /** Stays set when an update overtakes the drawing of an opening. */
  private scrollsToSelection = false;
  private readonly drawing = new LatestOnly(this);

  onCreate(): void {
    const updates = [GameEvent.DungeonListUpdate, GameEvent.DungeonUpdate, GameEvent.SysAdTimesUpdate];
    this.listen(updates, () => this.refreshView());
  }

  override onShow(): void {
    this.scrollsToSelection = true;
    this.refreshView();
  }

  onClickFight(): void {
    this.viewModel.model.enterSelectedDungeon();
  }

  onClickAdAddTimes(): void {
    this.viewModel.model.watchAdvert();
  }

  private async refreshView(): Promise<void> {
    const { viewModel } = this;
    // Refreshes can overlap while the model loads. Only the one begun last may draw; the others
    // stop after the await.
    const isLatest = this.drawing.begin();
    await viewModel.model.loadState();
    if (!isLatest()) return;
    this.levelTip.text = viewModel.levelTip;
    this.times.text = viewModel.remainTimesText;
    this.addtimes.text = viewModel.model.advertAttempts.text;
    this.items = viewModel.buildItems((baseId) => this.select(baseId));
    this.scrollView.init(this.items, false, this.scrollsToSelection);
    if (this.scrollsToSelection) this.scrollView.scrollToIndex(viewModel.selectedIndex);
    this.scrollsToSelection = false;
  }

  private select(baseId: number): void {
    const { viewModel } = this;
    // Taken before `selectDungeon`, which moves `selectedIndex`. It is not -1 once the call
    // succeeds: a tap is accepted only on a reached layer, and `loadState` selects one whenever
    // any is reached.
    const before = viewModel.selectedIndex;
    if (!viewModel.model.selectDungeon(baseId)) return;
    this.markSelected(before, false);
    this.markSelected(viewModel.selectedIndex, true);
    this.levelTip.text = viewModel.levelTip;
  }

  private markSelected(index: number, selected: boolean): void {
    // A layer scrolled out of view may have no cell. Then only its entry is changed, and the cell
    // that is later filled from it shows the right state.
    const cell = this.scrollView.getVisibleItemNodeByIndex(index)?.getComponent(Dungeon2ListItem);
    if (cell) cell.setSelected(selected);
    else this.items[index].selected = selected;
  }
}

registerComponent("Dungeon2ListView", Dungeon2ListView, ["scrollView", "levelTip", "times", "addtimes"]);
