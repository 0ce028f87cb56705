import { NetUtil } from "#net";
import { c2s_proto_id, type Requests, s2c_proto_id } from "#protocol";

/** Requests that the server acts on only once, however often they come. */
type RepeatableId = (typeof c2s_proto_id)["c2s_dungeon_pass_success" | "c2s_arena_challenge_result"];

/**
 * The reports that settle a battle. A dying socket loses requests without a sign, so what is still unanswered goes out
 * again when the session has been resumed.
 */
export class OutcomeReport {
  private unanswered: { readonly id?: number; readonly send: () => void } | null = null;

  send<Id extends RepeatableId>(id: Id, record: Requests[Id]): void {
    this.unanswered = { id, send: () => NetUtil.send(id, record) };
    this.unanswered.send();
  }

  /**
   * A stage is settled by its wave reports, which are never answered.
   * @param reportedWaveIds the stage machine's own set, which grows during the battle
   */
  followStage(reportedWaveIds: ReadonlySet<number>): void {
    const send = () => {
      for (const base_id of reportedWaveIds) NetUtil.send(c2s_proto_id.c2s_pass_waves_id, { base_id });
    };
    this.unanswered = { send };
  }

  /** Call when the next battle is asked for: the old report would settle that one. */
  forget(): void {
    this.unanswered = null;
  }

  /** Call for every message of the server. */
  onMessage(id: number, errorCode: number): void {
    if (id === this.unanswered?.id || id === s2c_proto_id.s2c_start_game) this.forget();
    else if (id === s2c_proto_id.s2c_reconnect && errorCode === 0) this.unanswered?.send();
  }
}
