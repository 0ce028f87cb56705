/*
 * Draws the selected leaderboard, the player's own line beneath the same titles, and the chest.
 * Server messages are applied to the model before anything is drawn. A tab tap only selects and
 * requests a board, so the new rows appear once the reply arrives.
 */
import { type GameNode, type Label, registerComponent, type Toggle, type ToggleGroup } from "#engine";
import { BindViewModel, GameEvent, type QoScrollView, ViewBase } from "#framework";
import { RankUITab } from "./RankUIModel";
import { type RankRowData, RankUIViewModel } from "./RankUIViewModel";

/**
 * In the order of the toggles in the tab group, since a toggle's index picks the board.
 */
const TABS = [RankUITab.Class, RankUITab.Fight];

/** The stage board and the power board, with the chest for yesterday's place. */
@BindViewModel(RankUIViewModel)
export class RankUIView extends ViewBase<RankUIViewModel> {
  tab!: ToggleGroup;
  scrollView!: QoScrollView<RankRowData>;
  title3!: Label;
  title4!: Label;
  myRank!: Label;
  myTitle3!: Label;
  myValue3!: Label;
  myTitle4!: Label;
  myValue4!: Label;
  cant!: GameNode;
  canGet!: GameNode;

  onCreate(): void {
    const { model } = this.viewModel;
    this.listen(GameEvent.MineRankInfoUpdate, (message) => {
      model.applyInfo(message);
      this.draw();
    });
    this.listen(GameEvent.MineRankUpdate, (message) => {
      model.applyUpdate(message);
      this.draw();
    });
    this.listen(GameEvent.MineRankStatusUpdate, (message) => {
      // A status message changes no rows, so only the chest is redrawn and the list is left as it
      // is.
      model.applyStatusUpdate(message);
      this.drawChest();
    });
    // The tab is read on each call, so a later refresh asks for the board selected by then.
    this.keepUpToDate(() => model.requestInfo(model.currentTab));
  }

  onTabChanged(toggle: Toggle): void {
    const tab = TABS[this.tab.toggles.indexOf(toggle)];
    // An unknown toggle has index -1, which finds no tab, and the tap is ignored.
    if (tab) this.viewModel.openBoard(tab);
  }

  onClickGet(): void {
    this.viewModel.model.requestReward();
  }

  private draw(): void {
    const { titleLabel3, titleLabel4, myRankText, myRow, rankList } = this.viewModel;
    this.title3.text = titleLabel3;
    this.title4.text = titleLabel4;
    this.myRank.text = myRankText;
    this.myTitle3.text = `${titleLabel3}：`;
    this.myValue3.text = myRow.value3;
    this.myTitle4.text = `${titleLabel4}：`;
    this.myValue4.text = myRow.value4;
    this.scrollView.init(rankList);
    this.drawChest();
  }

  private drawChest(): void {
    // Exactly one of the two chest nodes is shown.
    this.canGet.active = this.viewModel.showCanGet;
    this.cant.active = !this.viewModel.showCanGet;
  }
}

registerComponent("RankUIView", RankUIView, [
  "tab",
  "scrollView",
  "title3",
  "title4",
  "myRank",
  "myTitle3",
  "myValue3",
  "myTitle4",
  "myValue4",
  "cant",
  "canGet",
]);
