/*
 * Draws the arena and keeps it in step with the server. Handlers of arena data first pass the
 * message to the model and then redraw, because the drawing methods read the view model, which
 * derives its texts and rows from the model. The buttons handled here ask acceptsInput first, so a
 * pending challenge stops them with a toast. Opponents are challenged through the callback in
 * their row instead.
 */
import { type Label, registerComponent } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, openScreen, type QoScrollView, ViewBase, ViewKeys } from "#framework";
import type { ArenaPodiumPlace } from "./ArenaPodiumPlace";
import { type ArenaRankRowData, ArenaViewModel } from "./ArenaViewModel";

/** The arena's lobby: podium, ranking, attempts and the time to the settlement. */
@BindViewModel(ArenaViewModel)
export class ArenaView extends ViewBase<ArenaViewModel> {
  Node1!: ArenaPodiumPlace;
  Node2!: ArenaPodiumPlace;
  Node3!: ArenaPodiumPlace;
  ranklist!: QoScrollView<ArenaRankRowData>;
  arenaName!: Label;
  areaTip!: Label;
  endTime!: Label;
  timesLabel!: Label;
  tipLabel!: Label;
  myRank!: Label;
  myName!: Label;
  myFight!: Label;

  /**
   * Several drawInfo calls may wait for the area table at once; this lets only the newest write
   * the area texts.
   */
  private readonly naming = new LatestOnly(this);

  onCreate(): void {
    const { model } = this.viewModel;
    this.listen(GameEvent.ArenaInfoUpdate, (message) => {
      model.applyArenaInfo(message);
      this.drawInfo();
    });
    this.listen(GameEvent.ArenaTimesUpdate, (message) => {
      model.applyTimesUpdate(message);
      this.drawInfo();
    });
    this.listen(GameEvent.ArenaRankInfoUpdate, (message) => {
      model.applyRankInfo(message);
      this.drawAll();
    });
    this.listen(GameEvent.ArenaPeakRankInfoUpdate, (message) => {
      model.applyPeakRankInfo(message);
      this.drawAll();
    });
    this.listen(GameEvent.ArenaRankUpdate, (message) => {
      model.applyRankUpdate(message);
      // In peak mode the new own ranking is only stored; it appears when the player switches back.
      if (!model.isPeakMode) this.drawRanking();
    });
    this.listen(GameEvent.ArenaChallengeFailed, () => {
      // Must come before the redraw, since rows built while a challenge is pending have no fight
      // button.
      model.clearChallengePending();
      model.showToast("挑战失败");
      this.drawAll();
    });
    // The list must not jump away under the finger that has just chosen an opponent.
    this.listen(GameEvent.ArenaChallengePendingChange, () => this.drawRanking({ keepOffset: true }));
    this.listen([GameEvent.SysAdTimesUpdate, GameEvent.PlayerFightUpdate], () => this.drawInfo());

    this.keepUpToDate(() => {
      // The answer to a challenge on the lost connection will not come any more.
      model.clearChallengePending();
      model.requestArenaInfo();
      // The reply also selects the own ranking, so a refresh leaves the peak ranking.
      model.requestArenaRankInfo();
    });
    // With no reply yet this shows 0/0 attempts, an empty ranking and no podium.
    this.drawAll();
    // Drawn once here, so the label need not wait a second for the first tick.
    this.drawCountdown();
    this.every(1, () => this.drawCountdown());
  }

  onClickWing(): void {
    if (this.viewModel.acceptsInput()) openScreen(ViewKeys.WingView);
  }

  /** The main screen opens its fight tab by itself. The arena stays until then, so that the screen is never empty. */
  async onClickMain(): Promise<void> {
    if (!this.viewModel.acceptsInput()) return;
    await openScreen(ViewKeys.MainUI);
    this.close();
  }

  onClickRewardPre(): void {
    if (this.viewModel.acceptsInput()) openScreen(ViewKeys.ArenaRankRewardView, { arena_id: this.viewModel.areaId });
  }

  onClickAd(): void {
    if (this.viewModel.acceptsInput()) this.viewModel.watchAdvert();
  }

  onClickChange(): void {
    const { viewModel } = this;
    if (!viewModel.acceptsInput()) return;
    // Going to the peak ranking needs a reply, whose handler redraws. Going back uses the stored
    // own list, so the redraw happens here.
    if (!viewModel.model.isPeakMode) {
      viewModel.askForPeakRank();
      return;
    }
    viewModel.model.switchToOwnRank();
    this.drawAll();
  }

  private drawAll(): void {
    this.drawInfo();
    this.drawRanking();
  }

  private drawInfo(): void {
    const { timesText, adAddRemainTimesText, myRankData } = this.viewModel;
    this.timesLabel.text = timesText;
    this.tipLabel.text = adAddRemainTimesText;
    this.myRank.text = myRankData.rankText;
    this.myName.text = myRankData.roleName;
    this.myFight.text = myRankData.fightText;
    // Not awaited: the texts above appear at once, and the area name follows when the table has
    // been read.
    this.drawArea();
  }

  private async drawArea(): Promise<void> {
    const isLatest = this.naming.begin();
    await this.viewModel.ensureArenaAreaConfig();
    if (!isLatest()) return;
    // Read after the wait, because both texts are looked up in the loaded area rows.
    this.arenaName.text = this.viewModel.arenaNameText;
    this.areaTip.text = this.viewModel.arenaTipText;
  }

  private drawRanking({ keepOffset = false } = {}): void {
    // The getters build new rows on each read, so a redraw also renews which opponents can be
    // challenged.
    const { topRankList, rankList } = this.viewModel;
    [this.Node1, this.Node2, this.Node3].forEach((place, index) => {
      // With two ranked players, places 0 and 1 are shown and the third is hidden; init is skipped
      // there because it has no row data.
      place.node.active = index < topRankList.length;
      if (place.node.active) place.init(topRankList[index]);
    });
    this.ranklist.init(rankList, false, !keepOffset);
  }

  private drawCountdown(): void {
    this.endTime.text = this.viewModel.countdownText;
  }
}

registerComponent("ArenaView", ArenaView, [
  "Node1",
  "Node2",
  "Node3",
  "ranklist",
  "arenaName",
  "areaTip",
  "endTime",
  "timesLabel",
  "tipLabel",
  "myRank",
  "myName",
  "myFight",
]);
