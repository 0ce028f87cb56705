import { componentNamed, type Toggle } from "#engine";
import { AutoBattle, Context, EventTrigger, GameEvent, toast } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import type { FightUIView } from "./FightUIView";

/**
 * As long as this build has no battle: the server is asked for the stage all the same, and the player gets his start
 * button back. Goes when the driver of the battle and the service of automatic battles have come.
 */
export function standInForBattle(view: FightUIView): void {
  if (!Context.getService(AutoBattle)) view.autoBatle.changed.on(refuseAutoBattle, view);
  if (componentNamed("ECSManager")) return;
  EventTrigger.on(GameEvent.SwitchMap, askForStage, view);
  EventTrigger.on(GameEvent.EnterScene, stayHere, view);
}

function refuseAutoBattle(toggle: Toggle): void {
  if (!toggle.checked) return;
  toggle.checked = false;
  tellToCome();
}

function askForStage(): void {
  NetUtil.send(c2s_proto_id.c2s_enter_scene, {});
}

function stayHere(): void {
  tellToCome();
  EventTrigger.dispatch(GameEvent.EnterSceneFailed, { errorCode: 0 });
}

function tellToCome(): void {
  toast("战场尚未开放，敬请期待");
}
