import { type Timer, timers } from "#engine";
import { EventTrigger, GameEvent } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, s2c_proto_id } from "#protocol";

const ENTRY_TIMEOUT_MS = 10_000;

/**
 * Sends one dungeon entry at a time, whichever screen asks. The reply names no dungeon, so a second request would start
 * its own level with the monsters of the first, and cost another attempt.
 */
export class DungeonEntryService {
  private timeout: Timer | null = null;

  constructor() {
    EventTrigger.on("OnProtoMessage", this.onMessage, this);
    // An accepted entry stays pending, because its screen can be tapped until the battle has loaded.
    EventTrigger.on(GameEvent.LeaveScene, this.clearPending, this);
  }

  get isPending(): boolean {
    return this.timeout !== null;
  }

  enter(dungeon: { type: number; base_id: number }): void {
    if (this.isPending) return;
    this.timeout = timers.after(ENTRY_TIMEOUT_MS, () => this.clearPending());
    EventTrigger.dispatch(GameEvent.DungeonEnterRequest, dungeon);
    NetUtil.send(c2s_proto_id.c2s_dungeon_enter, dungeon);
  }

  onDestroy(): void {
    this.clearPending();
  }

  private onMessage(id: number, _message: object, errorCode: number): void {
    if (id === s2c_proto_id.s2c_dungeon_enter && errorCode > 0) this.clearPending();
  }

  private clearPending(): void {
    this.timeout?.cancel();
    this.timeout = null;
  }
}
