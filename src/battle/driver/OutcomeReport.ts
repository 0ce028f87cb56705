import type { WaveSpawnSystem } from "#battle/stage";
import { Context } from "#framework";
import { NetUtil, WebSocketService } from "#net";
import { c2s_proto_id, type Requests, s2c_proto_id } from "#protocol";
import type { BattleContext } from "./BattleContext";

/** Requests that the server acts on only once, however often they come. */
type RepeatableId = (typeof c2s_proto_id)[
  | "c2s_dungeon_pass_success"
  | "c2s_dungeon_pass_fail"
  | "c2s_arena_challenge_result"];

interface Report {
  readonly id?: RepeatableId;
  readonly send: () => void;
  /** Its repeat waits for the connection already. */
  isQueued?: boolean;
}

/**
 * The reports that settle a battle. A dying socket loses requests without a sign, so what is still unanswered goes out
 * again when the session has been resumed.
 */
export class OutcomeReport {
  private unanswered: Report | null = null;

  send<Id extends RepeatableId>(id: Id, record: Requests[Id]): void {
    this.unanswered = { id, send: () => NetUtil.send(id, record) };
    this.unanswered.send();
  }

  /**
   * A stage is settled by its wave reports, which are never answered. They stand for the kills of their waves too, but
   * not for that of the chase monster. The stage machine fills both records during the battle.
   */
  followStage({ reportedWaveIds, slainChaser }: WaveSpawnSystem): void {
    const send = () => {
      for (const base_id of reportedWaveIds) NetUtil.send(c2s_proto_id.c2s_pass_waves_id, { base_id });
      if (slainChaser.monsterId)
        NetUtil.send(c2s_proto_id.c2s_kill_monster, { base_monster_id: slainChaser.monsterId });
    };
    this.unanswered = { send };
  }

  /**
   * Call before a battle is asked for. The report is kept, since the entry may go into the same dead socket; if only
   * the entry's answer is lost, the repeat at most ends a run of the same dungeon that nobody will play.
   *
   * An entry that waits for the connection would replace the battle before the repeat, so the report queues up first.
   */
  beforeEntry(kind: BattleContext["kind"]): void {
    // A duel's result names no opponent, so it would settle the new duel.
    if (kind === "arena" && this.unanswered?.id === c2s_proto_id.c2s_arena_challenge_result) this.forget();
    if (!this.unanswered || Context.getService(WebSocketService)?.canSendProtocol(c2s_proto_id.c2s_enter_scene)) return;
    this.unanswered.send();
    this.unanswered.isQueued = true;
  }

  /** Call when a battle has begun: the server has then had all that was sent before its entry. */
  forget(): void {
    this.unanswered = null;
  }

  /** Call for every message of the server. */
  onMessage(id: number, errorCode: number): void {
    if (id === this.unanswered?.id || id === s2c_proto_id.s2c_start_game) this.forget();
    else if (id === s2c_proto_id.s2c_reconnect && errorCode === 0) this.repeat();
  }

  private repeat(): void {
    if (this.unanswered?.isQueued) this.unanswered.isQueued = false;
    else this.unanswered?.send();
  }
}
