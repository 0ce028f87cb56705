import { clock, timers } from "#engine";
import { Context, closeScreen, logger, type UIKey, ViewKeys, ViewService } from "#framework";

const log = logger("GameScene");

const BATTLE_TRANSITION_MIN_DURATION_MS = 1000;
/** The notice may be that of a kick, and the tutorial goes on over a battle. */
const KEPT_OVER_BATTLE = [ViewKeys.EnterBattleView, ViewKeys.CommonTipView, ViewKeys.GuideView];

/** The screens on the way into a battle. None of its promises rejects: a battle runs without them, too. */
export class BattleScreens {
  private handedOver = false;

  /** The transition has given way to the battle's controls. */
  get hasHandedOver(): boolean {
    return this.handedOver;
  }

  showBattleTransition(): Promise<void> {
    return tolerate("打开进战斗转场界面失败:", (views) => views.openUI(ViewKeys.EnterBattleView));
  }

  hideBattleTransition(): Promise<void> {
    return tolerate("关闭进战斗转场界面失败:", (views) => views.closeUI(ViewKeys.EnterBattleView));
  }

  async waitBattleTransitionMinDuration(startMs: number): Promise<void> {
    const remainingMs = BATTLE_TRANSITION_MIN_DURATION_MS - (clock.now() - startMs);
    if (remainingMs > 0) await new Promise<void>((resolve) => timers.after(remainingMs, resolve));
  }

  closeBattleEntryViews(viewKeys: readonly UIKey[]): void {
    for (const key of viewKeys) closeScreen(key);
  }

  /** The automatic loop enters a stage from wherever the player is, and any screen left open would hide the fight. */
  closeLobbyViews(): void {
    void Context.requireService(ViewService).closeAllExcept(KEPT_OVER_BATTLE);
  }

  openBattleControlView(): Promise<void> {
    this.handedOver = true;
    return tolerate("打开战斗操作界面失败:", (views) => views.openUI(ViewKeys.PlayCtrlView));
  }
}

async function tolerate(failureText: string, operation: (views: ViewService) => Promise<unknown>): Promise<void> {
  try {
    await operation(Context.requireService(ViewService));
  } catch (error) {
    log.warn(failureText, error);
  }
}
