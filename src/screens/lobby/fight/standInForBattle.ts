import { type Component, componentNamed } from "../../../engine";
import { Context, EventTrigger, GameEvent, ToastService } from "../../../framework";
import { NetUtil } from "../../../net";
import { c2s_proto_id } from "../../../protocol";

/**
 * As long as this build has no battle: the server is asked for the stage all the same, and the player gets his start
 * button back. Goes when the driver of the battle comes.
 */
export function standInForBattle(view: Component): void {
  if (componentNamed("ECSManager")) return;
  EventTrigger.on(GameEvent.SwitchMap, askForStage, view);
  EventTrigger.on(GameEvent.EnterScene, stayHere, view);
}

function askForStage(): void {
  NetUtil.send(c2s_proto_id.c2s_enter_scene, {});
}

function stayHere(): void {
  Context.getService(ToastService)?.showToast({ message: "战场尚未开放，敬请期待" });
  EventTrigger.dispatch(GameEvent.EnterSceneFailed, { errorCode: 0 });
}
