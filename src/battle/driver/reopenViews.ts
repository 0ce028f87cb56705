import { Context, logger, type UIKey, ViewKeys, ViewService } from "#framework";
import type { ReturnView } from "./BattleContext";

const log = logger("BattleResultViewModel");

/** Brings back the screens that the player came from. One that fails to open stops no other. */
export async function reopenViews(returnViews: readonly ReturnView[]): Promise<void> {
  const views = Context.requireService(ViewService);
  const open = (key: UIKey, param: object = {}) =>
    views.openUI(key, param).catch((error) => log.warn("恢复战斗返回界面失败:", key.path, error));
  for (const { key, param } of returnViews) await open(key, param);

  // A kick has ended the battle: its notice must not be buried under them.
  const notice = views.getUI(ViewKeys.CommonTipView);
  if (notice) await open(ViewKeys.CommonTipView, notice.param);
}
