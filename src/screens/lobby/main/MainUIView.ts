import { FuncOpenService } from "#data";
import { type GameNode, isValid, type Label, registerComponent, type Toggle, type ToggleGroup } from "#engine";
import {
  Binder,
  BindViewModel,
  Context,
  EventTrigger,
  GameEvent,
  isToCome,
  LabelAdapter,
  LatestOnly,
  LoggerService,
  NumberUnitLabelAdapter,
  type UIKey,
  ViewBase,
  ViewKeys,
  ViewService,
} from "#framework";
import { MainUITab, PAGES } from "./MainUITab";
import { MainUIViewModel } from "./MainUIViewModel";

/** In the order in which they are closed. */
const PAGE_KEYS = [
  ViewKeys.RoleUIView,
  ViewKeys.GemUIView,
  ViewKeys.FightUIView,
  ViewKeys.GemShopView,
  ViewKeys.TalentView,
];

/** The player's home between battles: who he is, five tabs, and the page of the chosen one. */
@BindViewModel(MainUIViewModel)
export class MainUIView extends ViewBase<MainUIViewModel> {
  nickName!: Label;
  lv!: Label;
  res2!: Label;
  fightPower!: Label;
  tab!: ToggleGroup;
  contentRoot!: GameNode;

  private readonly switching = new LatestOnly(this);
  /** Whose page is open, or will be when the newest switch has ended. */
  private wantedTab = MainUITab.Fight;
  private isRechecking = false;

  onCreate(): void {
    const { viewModel } = this;
    Binder.bind(viewModel.nickName, new LabelAdapter(this.nickName));
    Binder.bind(viewModel.lv, new LabelAdapter(this.lv));
    Binder.bind(viewModel.res2, new NumberUnitLabelAdapter(this.res2));
    Binder.bind(viewModel.fightPower, new NumberUnitLabelAdapter(this.fightPower));
    EventTrigger.on(GameEvent.PlayerInfoUpdate, this.onPlayerInfoUpdate, this);
    EventTrigger.on(GameEvent.PlayerResourceUpdate, this.onPlayerResourceUpdate, this);
    EventTrigger.on(GameEvent.PlayerFightUpdate, this.onPlayerFightUpdate, this);
    EventTrigger.on(GameEvent.PlayerLvUpdate, this.onPlayerLvUpdate, this);
    EventTrigger.on(GameEvent.FuncOpenListUpdate, this.refreshFuncOpenState, this);
    viewModel.refreshAll();
    this.refreshFuncOpenState();
    this.openTab(MainUITab.Fight);
  }

  /** Its pages go with it: asked for here, before the next main screen can have opened its own. */
  override onHide(): void {
    for (const key of PAGE_KEYS) Context.getService(ViewService)?.closeUI(key);
  }

  onTabChanged(toggle: Toggle): void {
    const tab: MainUITab = this.tab.toggles.indexOf(toggle);
    if (this.isRechecking || tab < 0) return;
    const page = PAGES[tab];
    const features = Context.getService(FuncOpenService);
    if (page?.feature && features && !features.isOpen(page.feature)) {
      features.showNotOpenTip(page.feature);
      this.recheckWantedTab();
      this.refreshFuncOpenState();
      return;
    }
    if (page && isToCome(page.key)) this.recheckWantedTab();
    else this.openTab(tab);
  }

  onClickAddRes2(): void {
    this.viewModel.openAdGetReward();
  }

  /** Of several switches at the same time the last one wins. */
  private async openTab(tab: MainUITab): Promise<void> {
    const key = PAGES[tab]?.key;
    const isLatest = this.switching.begin();
    this.wantedTab = tab;
    this.recheckWantedTab();
    await this.closePages(key);
    if (!isValid(this)) return;
    if (!key) {
      Context.getService(LoggerService)?.warn("MainUIView", `页签 ${MainUITab[tab] ?? tab} 暂未配置对应界面。`);
      return;
    }
    await Context.getService(ViewService)?.openUIInParent(key, this.contentRoot);
    if (isLatest()) this.refreshFuncOpenState();
    // The newest switch may want this very page.
    else if (key !== PAGES[this.wantedTab]?.key) Context.getService(ViewService)?.closeUI(key);
  }

  private async closePages(except?: UIKey): Promise<void> {
    for (const key of PAGE_KEYS) if (key !== except) await Context.getService(ViewService)?.closeUI(key);
  }

  private recheckWantedTab(): void {
    this.isRechecking = true;
    this.tab.toggles[this.wantedTab]!.checked = true;
    this.isRechecking = false;
  }

  private refreshFuncOpenState(): void {
    const entries = this.tab.toggles.map(({ node }, tab) => ({ node, funcId: PAGES[tab as MainUITab]?.feature ?? 0 }));
    Context.getService(FuncOpenService)?.refreshNodeList(entries);
  }

  private onPlayerInfoUpdate(): void {
    this.viewModel.refreshAll();
  }

  private onPlayerResourceUpdate(): void {
    this.viewModel.refreshResources();
  }

  private onPlayerFightUpdate(): void {
    this.viewModel.refreshFight();
  }

  private onPlayerLvUpdate(): void {
    this.viewModel.refreshLv();
  }
}

registerComponent("MainUIView", MainUIView, ["nickName", "lv", "res2", "fightPower", "tab", "contentRoot"]);
