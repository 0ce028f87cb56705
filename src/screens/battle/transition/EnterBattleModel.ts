import { BundleName } from "#data";
import { logger, ModelBase, preloadScreen, ResUtil, ViewKeys } from "#framework";

const log = logger("EnterBattleModel");

export class EnterBattleModel extends ModelBase {
  /** Uses the wait behind the transition, so that the skill bar and the result appear at once and complete. */
  preloadBattleScreens(): void {
    void preloadScreen(ViewKeys.PlayCtrlView);
    void preloadScreen(ViewKeys.BattleResultView);
    ResUtil.loadBundle(BundleName.Common)
      .then((bundle) => bundle.loadFolder("icon/skill", "spriteFrame"))
      .catch((error) => log.warn("技能图标加载失败:", error));
  }
}
