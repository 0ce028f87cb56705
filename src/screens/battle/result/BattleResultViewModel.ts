import { type BattleResultParam, reopenViews } from "#battle/driver";
import { type Color, clock, timers } from "#engine";
import { BindModel, Context, EventTrigger, GameEvent, logger, ViewKeys, ViewModelBase, ViewService } from "#framework";
import { AutoBattleService } from "../auto/AutoBattleService";
import { BattleResultModel } from "./BattleResultModel";
import { sortRewardsForBattleResult } from "./sortRewardsForBattleResult";

const log = logger("BattleResultViewModel");

const EXIT_BATTLE_TRANSITION_MIN_DURATION_MS = 1200;
const WIN_COLOR: Color = { r: 246, g: 169, b: 77, a: 255 };
const LOSE_COLOR: Color = { r: 188, g: 199, b: 210, a: 255 };

const WON = { resultText: "战斗胜利", resultColor: WIN_COLOR, confirmButtonY: -279, showWinNodes: true };
const LOST = { resultText: "胜利在望", resultColor: LOSE_COLOR, confirmButtonY: -462, showWinNodes: false };

@BindModel(BattleResultModel)
export class BattleResultViewModel extends ViewModelBase<BattleResultModel> {
  readonly classLabel = this.model.classLabel;

  get display() {
    return { ...(this.model.isWin ? WON : LOST), hideClass: this.model.hideClass };
  }

  setResult(param: BattleResultParam): void {
    this.model.setResult(param);
  }

  sortedRewards() {
    return sortRewardsForBattleResult(this.model.rewardList);
  }

  /** The way out of the battle. It outlives the view, and no screen that fails to open stops it. */
  async onConfirm(): Promise<void> {
    const views = Context.requireService(ViewService);
    const { returnViews } = this.model;

    // 1. The transition covers the battle while it is torn down.
    let startMs = clock.now();
    try {
      await views.openUI(ViewKeys.EnterBattleView);
      startMs = clock.now();
    } catch (error) {
      log.warn("打开退出战斗转场界面失败:", error);
    }
    EventTrigger.dispatch(GameEvent.LeaveScene);
    this.model.catchUpOnStage();
    await Promise.all([views.closeUI(ViewKeys.ShareTipView), views.closeUI(ViewKeys.StageExtraMonsterView)]);

    // 2. The screens that the player came from.
    await reopenViews(returnViews);
    const remainingMs = startMs + EXIT_BATTLE_TRANSITION_MIN_DURATION_MS - clock.now();
    if (remainingMs > 0) await new Promise<void>((resolve) => timers.after(remainingMs, resolve));
    await views.closeUI(ViewKeys.EnterBattleView);

    // 3. The automatic loop goes on from the main screen only.
    if (returnViews.at(-1)?.key === ViewKeys.MainUI) Context.getService(AutoBattleService)?.onReturnedToMain();
  }
}
