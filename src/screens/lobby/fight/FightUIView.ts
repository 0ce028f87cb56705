/*
 * Runs the lobby's main screen. `onCreate` builds the helpers for hero, backdrop, stage rewards
 * and ad box, binds labels and bars to the view model, subscribes to game events, and only then
 * fills in the first values. From then on events either refresh the view model, whose bound values
 * update the nodes, or go straight to a helper. Taps on most entries pass through one check of
 * whether the feature is open before a screen appears. The start button and the view model's start
 * request are locked and released together.
 */
import { HeroPreview } from "#battle/presentation";
import { FuncOpenId, FuncOpenService, PlayerPrefService, WelfareId, WelfareStatus } from "#data";
import { Button, type GameNode, type Label, type ProgressBar, registerComponent, type Toggle } from "#engine";
import {
  ActiveAdapter,
  Binder,
  BindViewModel,
  Context,
  closeScreen,
  GameEvent,
  GlidingBarAdapter,
  LabelAdapter,
  openScreen,
  type UIKey,
  ViewBase,
  ViewKeys,
} from "#framework";
import { SdkService } from "#platform";
import { UpLvViewType } from "../growth/UpLvModel";
import { AdBoxEntry } from "./AdBoxEntry";
import { FightUIViewModel } from "./FightUIViewModel";
import { Hall } from "./Hall";
import { StageRewardStrip } from "./StageRewardStrip";

const TAG = "FightUIView";
/**
 * Any of these can change the level, the experience or what growing costs, so they share one
 * refresh.
 */
const GROWTH_EVENTS = [
  GameEvent.PlayerResourceUpdate,
  GameEvent.PlayerLvUpdate,
  GameEvent.PlayerSacrificeLvUpdate,
] as const;
/**
 * Each of these may alter what the hero wears, so each makes him dress again.
 */
const APPEARANCE_EVENTS = [
  GameEvent.PlayerEquipListUpdate,
  GameEvent.PlayerEquipAppearanceWearUpdate,
  GameEvent.PlayerEquipAppearanceListUpdate,
  GameEvent.PlayerEquipAppearanceSuitUpdate,
  GameEvent.EquipListUpdate,
  GameEvent.EquipUpdate,
] as const;

/** The lobby: the hero in his hall, the way into the fight, and the ways into everything else. */
@BindViewModel(FightUIViewModel)
export class FightUIView extends ViewBase<FightUIViewModel> {
  /**
   * The registration at the end of the file lists these fields by name as strings; a field renamed
   * here has to be renamed there too.
   */
  role!: GameNode;
  topNode!: GameNode;
  stageIdValue!: Label;
  expNode!: GameNode;
  expBar!: ProgressBar;
  expValue!: Label;
  upLvBtn!: GameNode;
  resBar!: ProgressBar;
  resValue!: Label;
  sacrificeBtn!: GameNode;
  btnStart!: GameNode;
  autoBatle!: Toggle;

  dungeonBtn!: GameNode;
  btnArena!: GameNode;
  sevenDaySignBtn!: GameNode;
  battlePassBtn!: GameNode;
  btnLuckyRoulette!: GameNode;
  btnMail!: GameNode;
  btnDayGift!: GameNode;
  btnPersonalRank!: GameNode;
  btnFirstAd!: GameNode;
  btnTTSlider!: GameNode;

  /**
   * The helpers exist from `onCreate` on; the event handlers use them without checking.
   */
  private hero!: HeroPreview;
  private hall!: Hall;
  private stageRewards!: StageRewardStrip;
  private adBox!: AdBoxEntry;

  /** What takes time waits for the next frame, so that the screen itself is there at once. */
  onCreate(): void {
    const { viewModel } = this;
    this.hero = new HeroPreview(this.role, TAG);
    this.hall = new Hall(this.node.findByName("bg_zhujiemianchangjing")!, this.node.findByName("houyan_00000")!, this);
    // The strip decides itself whether a tap claims or previews, and calls back only for a reward
    // that can be claimed.
    this.stageRewards = new StageRewardStrip(this.topNode.findByName("mainStageReward")!, this, () =>
      viewModel.requestMainStageReward(),
    );
    this.adBox = new AdBoxEntry({
      sky: this.topNode,
      view: this,
      canShow: (offer) => viewModel.canShowAdBox(offer),
      open: () => openScreen(ViewKeys.AdBoxView),
    });

    // Binding and subscribing come after the helpers are made, because handlers such as
    // `onPlayerInfoUpdate` reach for them at once.
    this.bindValues();
    this.subscribe();
    viewModel.refreshPlayerSnapshot();
    viewModel.refreshAutoBattleState();
    // The toggle is not among the bound values, so it is set by hand, after the refresh that
    // brings the view model's state up to date.
    this.autoBatle.checked = viewModel.autoBattleEnabled.value;
    this.refreshTTSliderEntry();
    this.stageRewards.refresh();
    // At once, or the entries of closed features would flash up for a frame.
    this.refreshFuncOpenState();
    // The platform may take a moment to say whether it has a sidebar.
    this.after(1, this.refreshTTSliderEntry);
    this.after(0, this.refreshInitialAsyncState);
  }

  override onShow(): void {
    // Asked on every show; `onStageIdUpdate` asks again for a stage that arrives while the lobby
    // is already visible.
    this.checkRatingTrigger();
  }

  // The fight and the hero

  onClickStartFight(): void {
    // A start that was accepted locks the button, so a second tap cannot ask again. It stays
    // locked until `onEnterSceneFailed` releases it.
    if (this.viewModel.startFight()) this.btnStart.ensureComponent(Button).interactable = false;
  }

  onToggleChange(): void {
    this.viewModel.setAutoBattleEnabled(this.autoBatle.checked);
  }

  onClickUpLv(): void {
    openScreen(ViewKeys.UpLvView, { viewType: UpLvViewType.UpLv });
  }

  async onClickSacrifice(): Promise<void> {
    // The same screen serves both kinds of growth; this one is opened only if the view model
    // agrees, which it may have to wait for.
    if (!(await this.viewModel.canOpenSacrificeUp())) return;
    openScreen(ViewKeys.UpLvView, { viewType: UpLvViewType.SacrificeUp });
  }

  // The entries

  onClickSetting(): void {
    openScreen(ViewKeys.SettingView);
  }

  onClickTTSlider(): void {
    // Needs no check of a feature: `refreshTTSliderEntry` hides the button when there is no
    // sidebar to speak of.
    openScreen(ViewKeys.TTSlideBarDes);
  }

  onClickDung(): void {
    this.openFeature(FuncOpenId.Dungeon, ViewKeys.DungeonListView);
  }

  /** The lobby stays until the arena is there, so that the player never sees an empty screen. */
  async onClickArena(): Promise<void> {
    // Without a screen, for instance because the feature is still closed, the lobby must stay, or
    // nothing would be left to look at.
    if (!(await this.openFeature(FuncOpenId.Arena, ViewKeys.ArenaView))) return;
    closeScreen(ViewKeys.MainUI);
    closeScreen(ViewKeys.FightUIView);
  }

  onClickSenvenDaySign(): void {
    this.openFeature(FuncOpenId.SevenDaySign, ViewKeys.SevenDaySignView);
  }

  onClickBattlePass(): void {
    this.openFeature(FuncOpenId.BattlePass, ViewKeys.BattlePassUI);
  }

  onClickLuckyRoulette(): void {
    this.openFeature(FuncOpenId.LuckyRoulette, ViewKeys.LuckyRouletteView);
  }

  onClickDaygift(): void {
    this.openFeature(FuncOpenId.DayGift, ViewKeys.DayGiftView);
  }

  onClickMail(): void {
    this.openFeature(FuncOpenId.Mail, ViewKeys.MailListView);
  }

  onClickPersonalRank(): void {
    this.openFeature(FuncOpenId.PersonalRank, ViewKeys.RankUIView);
  }

  onClickFirstAd(): void {
    this.openFeature(FuncOpenId.FirstAd, ViewKeys.FirstAdGetRewardView);
  }

  /**
   * Resolves to the opened screen, or to null when the feature is closed. Only the arena entry
   * uses the result; the others just let it run.
   */
  private async openFeature(feature: FuncOpenId, key: UIKey): Promise<ViewBase | null> {
    const isOpen = await Context.requireService(FuncOpenService).checkOpenOrToast(feature);
    return isOpen ? openScreen(key) : null;
  }

  // What the screen shows

  private bindValues(): void {
    const { viewModel } = this;
    Binder.bind(viewModel.stageIdValue, new LabelAdapter(this.stageIdValue));
    Binder.bind(viewModel.expValue, new LabelAdapter(this.expValue));
    // The two bars glide to a new value instead of jumping, while the labels beside them change at
    // once.
    Binder.bind(viewModel.expProgress, new GlidingBarAdapter(this.expBar));
    Binder.bind(viewModel.resValue, new LabelAdapter(this.resValue));
    Binder.bind(viewModel.resProgress, new GlidingBarAdapter(this.resBar));
    Binder.bind(viewModel.showUpLvBtn, new ActiveAdapter(this.upLvBtn));
    Binder.bind(viewModel.showSacrificeBtn, new ActiveAdapter(this.sacrificeBtn));
    Binder.bind(viewModel.showExpNode, new ActiveAdapter(this.expNode));
  }

  private subscribe(): void {
    const { viewModel } = this;
    this.listen(GameEvent.PlayerInfoUpdate, () => this.onPlayerInfoUpdate());
    this.listen(GROWTH_EVENTS, () => viewModel.refreshLvAndExp());
    this.listen(GameEvent.PlayerStageIdUpdate, () => this.onStageIdUpdate());
    // Both numbers matter to the strip: the stage reached decides what can be claimed, the reward
    // id what has been claimed. With stage 9 and reward 7, stage 8 can be claimed; a reward id of
    // 8 moves the strip on to 9.
    this.listen([GameEvent.PlayerStageIdUpdate, GameEvent.PlayerStageRewardUpdate], () => this.stageRewards.refresh());
    this.listen(APPEARANCE_EVENTS, () => this.hero.refreshRoleAppearance());
    this.listen(GameEvent.SidebarUpdate, () => this.refreshWelfareEntry());
    // The event brings its offer along; the first refresh in `refreshInitialAsyncState` passes
    // none.
    this.listen(GameEvent.AdBoxUpdate, (offer) => this.adBox.refresh(offer));
    this.listen(GameEvent.FuncOpenListUpdate, () => this.refreshFuncOpenState());
    this.listen(GameEvent.EnterSceneFailed, () => this.onEnterSceneFailed());
    this.listen(GameEvent.AutoBattleCountdownUpdate, (seconds) => viewModel.updateAutoBattleCountdown(seconds));
  }

  /**
   * An arrow function kept in a field, so that it can be handed to `after` and still know its
   * `this`.
   */
  private readonly refreshInitialAsyncState = (): void => {
    this.viewModel.refreshLvAndExp();
    this.hero.refreshRoleAppearance();
    this.hall.load();
    this.adBox.refresh();
  };

  private onPlayerInfoUpdate(): void {
    // The player's data may have changed as a whole, so the hero and the strip, which are not
    // bound to the view model, are refreshed as well.
    this.viewModel.refreshAll();
    this.hero.refreshRoleAppearance();
    this.stageRewards.refresh();
  }

  /** After a quick exit or on a slow line, the stage that a win leads to comes later than the lobby. */
  private onStageIdUpdate(): void {
    this.viewModel.refreshStageId();
    // A hidden lobby must not bring up the rating screen; `onShow` makes up for the question when
    // it returns.
    if (this.node.shown) this.checkRatingTrigger();
  }

  private onEnterSceneFailed(): void {
    // Undoes both halves of `onClickStartFight`. Releasing only the button would leave the request
    // in the model, and resetting only the request would leave a button that cannot be tapped.
    this.viewModel.resetStartFightRequest();
    this.btnStart.ensureComponent(Button).interactable = true;
  }

  private async refreshFuncOpenState(): Promise<void> {
    await Context.requireService(FuncOpenService).refreshNodeList([
      { node: this.dungeonBtn, funcId: FuncOpenId.Dungeon },
      { node: this.sevenDaySignBtn, funcId: FuncOpenId.SevenDaySign },
      { node: this.battlePassBtn, funcId: FuncOpenId.BattlePass },
      { node: this.btnPersonalRank, funcId: FuncOpenId.PersonalRank },
      { node: this.btnArena, funcId: FuncOpenId.Arena },
      { node: this.btnLuckyRoulette, funcId: FuncOpenId.LuckyRoulette },
      { node: this.btnDayGift, funcId: FuncOpenId.DayGift },
      { node: this.btnMail, funcId: FuncOpenId.Mail },
      { node: this.btnFirstAd, funcId: FuncOpenId.FirstAd },
    ]);
    // Has to wait for the list above, which also decides about `btnFirstAd`; hiding the button any
    // earlier could be undone by it.
    this.refreshFirstAdRewardEntry();
  }

  private refreshWelfareEntry(): void {
    this.refreshTTSliderEntry();
    this.refreshFirstAdRewardEntry();
  }

  private readonly refreshTTSliderEntry = (): void => {
    // Without an SDK service the sidebar counts as unavailable and the entry stays hidden. It is
    // also hidden once the sidebar reward has been received.
    const isAvailable = Context.getService(SdkService)?.isDouyinSidebarAvailable() ?? false;
    this.btnTTSlider.active = isAvailable && !Context.requireService(PlayerPrefService).isSidebarRewardReceived();
  };

  /** Only hides. It follows every refresh of the unlocks, which would show a claimed gift again. */
  private refreshFirstAdRewardEntry(): void {
    const status = Context.requireService(PlayerPrefService).getWelfareStatus(WelfareId.FirstAdReward);
    if (status === WelfareStatus.Claimed) this.btnFirstAd.active = false;
  }

  private async checkRatingTrigger(): Promise<void> {
    // Zero means there is no reason to ask for a rating now; any positive number opens the screen.
    if ((await this.viewModel.checkRatingTrigger()) > 0) openScreen(ViewKeys.RatingView);
  }
}

// These strings must match the field names of the class exactly, including the spelling of
// `autoBatle`.
registerComponent("FightUIView", FightUIView, [
  "role",
  "topNode",
  "stageIdValue",
  "expNode",
  "expBar",
  "expValue",
  "upLvBtn",
  "resBar",
  "resValue",
  "sacrificeBtn",
  "btnStart",
  "autoBatle",
  "dungeonBtn",
  "btnArena",
  "sevenDaySignBtn",
  "battlePassBtn",
  "btnLuckyRoulette",
  "btnMail",
  "btnDayGift",
  "btnPersonalRank",
  "btnFirstAd",
  "btnTTSlider",
]);
