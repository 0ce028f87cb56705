import { EventTrigger, GameEvent } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, type Long } from "#protocol";
import { ECSManager } from "./ECSManager";

/**
 * The one way into a battle. An entry request replaces the battle that the server holds, together with the attempt that
 * it has cost, so none is sent while a battle runs or another entry is under way. Each call tells whether it has asked.
 */
export class BattleEntry {
  static get isBusy(): boolean {
    return ECSManager.instance?.isBusy ?? false;
  }

  /** The driver sends the request, and raises `EnterSceneFailed` also when no answer comes. */
  static askForStage(stageId: number): boolean {
    if (BattleEntry.isBusy) return false;
    EventTrigger.dispatch(GameEvent.SwitchMap, stageId);
    return true;
  }

  /** The reply does not name the dungeon: the driver takes it from the event. */
  static askForDungeon(dungeon: { type: number; base_id: number }): boolean {
    if (BattleEntry.isBusy) return false;
    EventTrigger.dispatch(GameEvent.DungeonEnterRequest, dungeon);
    NetUtil.send(c2s_proto_id.c2s_dungeon_enter, dungeon);
    return true;
  }

  /** The reply does not name the area: the driver takes it from the event. */
  static askForDuel(areaId: number, targetId: Long): boolean {
    if (BattleEntry.isBusy) return false;
    EventTrigger.dispatch(GameEvent.ArenaChallengeRequest, { areaId, targetId });
    NetUtil.send(c2s_proto_id.c2s_arena_challenge, { target_id: targetId });
    return true;
  }
}
