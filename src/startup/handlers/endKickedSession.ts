import { ECSManager } from "#battle/driver";
import { TableReaderService } from "#data";
import { AutoBattle, Context, closeScreen, openScreen, type TipResult, ViewKeys } from "#framework";
import { HeartbeatService, WebSocketService } from "#net";
import { GameLifecycleService } from "../GameLifecycleService";
import { LoginModel } from "../login/LoginModel";

const REASON = "kick player";
/** What a battle keeps open. */
const INTERRUPTED = [
  ViewKeys.PlayCtrlView,
  ViewKeys.EnterBattleView,
  ViewKeys.StageExtraMonsterView,
  ViewKeys.BattleResultView,
];

/** The server has ended the session, such as when the same account logs in elsewhere: the player learns why and may log in again. */
export function endKickedSession(errorCode: number): void {
  // 1. No log-in by itself, also when the application ends before the reason has been read.
  LoginModel.clearPendingLogin();
  LoginModel.blockNextAutoLogin(String(errorCode));

  // 2. Neither heartbeat nor reconnecting.
  Context.getService(HeartbeatService)?.stop();
  Context.getService(WebSocketService)?.resetSession(REASON);

  // 3. The battle stands still.
  Context.getService(AutoBattle)?.resetRuntimeState();
  ECSManager.instance?.pauseBattle(true);
  for (const key of INTERRUPTED) closeScreen(key);

  // 4. The player's answer leads back to the log-in.
  void showKickPlayerTip(errorCode);
}

async function showKickPlayerTip(errorCode: number): Promise<void> {
  const reason = await getServerErrorMessage(errorCode);
  LoginModel.blockNextAutoLogin(reason);
  openScreen(ViewKeys.CommonTipView, {
    title: "提示",
    tip: reason,
    sureLabel: "确认",
    showCancel: false,
    onResult: (result: TipResult) => {
      if (result === "sure") Context.getService(GameLifecycleService)?.relogin(REASON);
    },
  });
}

/** The code itself when the table has no text for it. */
async function getServerErrorMessage(errorCode: number): Promise<string> {
  if (errorCode <= 0) return String(errorCode);
  try {
    const row = await Context.getService(TableReaderService)?.readOne("base_server_error_code", "id", errorCode);
    return row?.ch?.trim() || String(errorCode);
  } catch {
    return String(errorCode);
  }
}
