/*
 * Binds the header labels to the view model's observables and hosts the tab pages. Events never
 * write to a label directly: they have the model read the player again, and the bindings carry the
 * change over. The base class uses the page list and the feature gate to open tabs.
 */
import { FuncOpenService } from "#data";
import { type GameNode, type Label, registerComponent } from "#engine";
import {
  ActiveAdapter,
  Binder,
  BindViewModel,
  Context,
  GameEvent,
  LabelAdapter,
  NumberUnitLabelAdapter,
  TabHostView,
} from "#framework";
import { MainUITab, PAGES } from "./MainUITab";
import { MainUIViewModel } from "./MainUIViewModel";

/** The player's home between battles: a header, five tabs, and the page of the chosen one. */
@BindViewModel(MainUIViewModel)
export class MainUIView extends TabHostView<MainUIViewModel> {
  nickName!: Label;
  lv!: Label;
  res2!: Label;
  fightPower!: Label;
  /** Takes all touches while there is no player, whom every page and popup relies on. */
  touchCover!: GameNode;

  protected readonly pages = PAGES;

  protected override get featureGate() {
    return Context.requireService(FuncOpenService);
  }

  onCreate(): void {
    const { viewModel } = this;
    Binder.bind(viewModel.nickName, new LabelAdapter(this.nickName));
    Binder.bind(viewModel.lv, new LabelAdapter(this.lv));
    Binder.bind(viewModel.res2, new NumberUnitLabelAdapter(this.res2));
    Binder.bind(viewModel.fightPower, new NumberUnitLabelAdapter(this.fightPower));
    Binder.bind(viewModel.isAwaitingPlayer, new ActiveAdapter(this.touchCover));
    // Player info refreshes the whole header and is what can lift the touch cover. The three
    // events below refresh one value each.
    this.listen(GameEvent.PlayerInfoUpdate, () => viewModel.refreshAll());
    this.listen(GameEvent.PlayerResourceUpdate, () => viewModel.refreshResources());
    this.listen(GameEvent.PlayerFightUpdate, () => viewModel.refreshFight());
    this.listen(GameEvent.PlayerLvUpdate, () => viewModel.refreshLv());
    // The player's data may have come before this screen, with no event to follow. Without a
    // player this does nothing and the cover stays.
    viewModel.refreshAll();
    // The fight page names no feature in PAGES, so it can open for any player.
    this.openTab(MainUITab.Fight);
  }

  onClickAddRes2(): void {
    this.viewModel.openAdGetReward();
  }
}

registerComponent("MainUIView", MainUIView, ["nickName", "lv", "res2", "fightPower", "touchCover"]);
