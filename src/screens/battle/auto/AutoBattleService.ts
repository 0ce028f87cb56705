import { BattleEntry } from "#battle/driver";
import { GamePrefService, PlayerPrefService, WearAction } from "#data";
import { type Timer, timers } from "#engine";
import { AutoBattle, Context, closeScreen, EventTrigger, GameEvent, LatestOnly, logger, ViewKeys } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { getBetterEquipmentsByPosition } from "./betterEquipment";
import { RoundCountdown } from "./RoundCountdown";

const log = logger("AutoBattleService");

/** Plays stage after stage: a countdown, tidying the bag, the battle, its result screen, and again. */
export class AutoBattleService extends AutoBattle {
  static readonly NEXT_ROUND_DELAY_MS = 5000;
  static readonly AUTO_CLOSE_RESULT_DELAY_MS = 1200;
  static readonly AUTO_EXTRA_MONSTER_DELAY_MS = 100;
  static readonly DECOMPOSE_TIMEOUT_MS = 1500;
  static readonly WEAR_TIMEOUT_MS = 800;

  private prepareRunning = false;
  /** The loop has asked for a stage, or one was entered while it was on. */
  private battleActive = false;
  /** A battle has ended, and its result screen has not yet led back to the main screen. */
  private waitingBattleResult = false;

  private readonly countdown = new RoundCountdown();
  private readonly cycle = new LatestOnly();
  /** Answers the chase prompt or closes the result screen. */
  private screenTimer: Timer | null = null;

  constructor() {
    super();
    EventTrigger.on(GameEvent.StageExtraMonsterReady, this.onStageExtraMonsterReady, this);
    EventTrigger.on(GameEvent.BattleEnd, this.onBattleEnd, this);
    EventTrigger.on(GameEvent.EnterSceneFailed, this.onEnterSceneFailed, this);
    EventTrigger.on(GameEvent.PlayerInfoUpdate, this.scheduleNextRound, this);
    EventTrigger.on(GameEvent.EnterScene, this.onEnterScene, this);
    EventTrigger.on(GameEvent.LeaveScene, this.onLeaveScene, this);
    EventTrigger.on(GameEvent.DungeonEnterRequest, this.postponeCycle, this);
    EventTrigger.on(GameEvent.ArenaChallengeRequest, this.postponeCycle, this);
  }

  get enabled(): boolean {
    return Context.getService(GamePrefService)?.gamePrefModel.isAutoBattleOn ?? false;
  }

  setEnabled(enabled: boolean): void {
    Context.requireService(GamePrefService).setAutoBattleOn(enabled);
    if (enabled) this.scheduleNextRound();
    else this.interrupt();
  }

  toggle(): boolean {
    this.setEnabled(!this.enabled);
    return this.enabled;
  }

  /** The result screen has led back to the main screen. */
  onReturnedToMain(): void {
    this.battleActive = false;
    this.waitingBattleResult = false;
    this.scheduleNextRound();
  }

  resetRuntimeState(): void {
    this.interrupt();
    this.battleActive = false;
  }

  /** The event bus ends the subscriptions with this call. */
  onDestroy(): void {
    this.interrupt();
  }

  /** Stops whatever the loop is doing or waiting for. A battle goes on. */
  private interrupt(): void {
    this.countdown.stop();
    this.screenTimer?.cancel();
    this.cancelCycle();
    this.waitingBattleResult = false;
  }

  private cancelCycle(): void {
    this.cycle.cancel();
    this.prepareRunning = false;
  }

  private postponeCycle(): void {
    this.cancelCycle();
    this.scheduleNextRound();
  }

  private scheduleNextRound(): void {
    if (!this.enabled || this.prepareRunning || this.battleActive || this.waitingBattleResult) return;
    this.countdown.start(AutoBattleService.NEXT_ROUND_DELAY_MS, () => void this.prepareAndEnterBattle());
  }

  private async prepareAndEnterBattle(): Promise<void> {
    if (!this.enabled || this.prepareRunning || this.battleActive) return;
    if (!Context.requireService(PlayerPrefService).playerModel) return;
    if (BattleEntry.isBusy) return this.scheduleNextRound();
    const isLatest = this.cycle.begin();
    this.prepareRunning = true;
    try {
      await this.oneKeyDecomposeBeforeBattle(isLatest);
      await this.wearBetterEquipments(isLatest);
      if (isLatest()) this.enterStageBattle();
    } catch (error) {
      log.warn("自动战斗准备失败:", error);
      if (isLatest()) this.postponeCycle();
    }
  }

  private async oneKeyDecomposeBeforeBattle(isLatest: () => boolean): Promise<void> {
    const reply = this.waitForEvent(GameEvent.OneKeyDecomposeEquipResult, AutoBattleService.DECOMPOSE_TIMEOUT_MS);
    NetUtil.send(c2s_proto_id.c2s_one_click_decompose_equip, {});
    await reply;
    if (isLatest()) closeScreen(ViewKeys.GemShopDrawResultView);
  }

  private async wearBetterEquipments(isLatest: () => boolean): Promise<void> {
    for (const { id } of await getBetterEquipmentsByPosition()) {
      if (!isLatest()) return;
      const reply = this.waitForEvent(GameEvent.WearOrTakeOffEquipResult, AutoBattleService.WEAR_TIMEOUT_MS);
      NetUtil.send(c2s_proto_id.c2s_wear_or_take_off_equip, { id, action_type: WearAction.Wear });
      await reply;
    }
  }

  /** The player may have asked for a battle during the preparation: then the loop waits for another round. */
  private enterStageBattle(): void {
    this.prepareRunning = false;
    this.battleActive = BattleEntry.askForStage(Context.requireService(PlayerPrefService).playerModel?.stage_id ?? 1);
    this.scheduleNextRound();
  }

  /** Resolves at the first raise of the event, or after the time-out. */
  private waitForEvent(event: GameEvent, timeoutMs: number): Promise<void> {
    return new Promise((resolve) => {
      const end = () => {
        timeout.cancel();
        EventTrigger.off(event, end, this);
        resolve();
      };
      const timeout = timers.after(timeoutMs, end);
      EventTrigger.on(event, end, this);
    });
  }

  private onStageExtraMonsterReady(): void {
    if (!this.enabled) return;
    this.startScreenTimer(AutoBattleService.AUTO_EXTRA_MONSTER_DELAY_MS, () => {
      closeScreen(ViewKeys.StageExtraMonsterView);
      EventTrigger.dispatch(GameEvent.StageExtraMonsterFight);
    });
  }

  private onBattleEnd(): void {
    if (!this.enabled) return;
    this.waitingBattleResult = true;
    this.countdown.stop();
    this.startScreenTimer(AutoBattleService.AUTO_CLOSE_RESULT_DELAY_MS, () => closeScreen(ViewKeys.BattleResultView));
  }

  private startScreenTimer(delayMs: number, action: () => void): void {
    this.screenTimer?.cancel();
    this.screenTimer = timers.after(delayMs, action);
  }

  /** This runs for every stage, one that the player has started by hand too. */
  private onEnterScene(): void {
    if (this.enabled) this.battleActive = true;
    this.cancelCycle();
  }

  /** Not every way out of a battle leads to the main screen, and so to `onReturnedToMain`. */
  private onLeaveScene(): void {
    this.battleActive = false;
  }

  private onEnterSceneFailed(): void {
    this.cancelCycle();
    this.onReturnedToMain();
  }
}
