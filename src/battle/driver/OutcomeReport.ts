import type { WaveSpawnSystem } from "#battle/stage";
import { NetUtil } from "#net";
import { c2s_proto_id, type Requests, s2c_proto_id } from "#protocol";

/** Requests that the server acts on only once, however often they come, and the kind of battle that each settles. */
const REPEATABLE = {
  [c2s_proto_id.c2s_dungeon_pass_success]: "dungeon",
  [c2s_proto_id.c2s_dungeon_pass_fail]: "dungeon",
  [c2s_proto_id.c2s_arena_challenge_result]: "arena",
} as const;

type RepeatableId = keyof typeof REPEATABLE;

/**
 * The reports that settle a battle. A dying socket loses requests without a sign, so what is still unanswered goes out
 * again when the session has been resumed.
 */
export class OutcomeReport {
  private unanswered: { readonly id?: RepeatableId; readonly send: () => void } | null = null;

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
   * Call when a dungeon or a duel is asked for: an old report of the same kind would settle that one. Any other report
   * is kept, since the entry may have gone into the same dead socket.
   */
  forgetBefore(kind: (typeof REPEATABLE)[RepeatableId]): void {
    const id = this.unanswered?.id;
    if (id && REPEATABLE[id] === kind) this.forget();
  }

  /** Call when a battle has begun: the server has then had all that was sent before its entry. */
  forget(): void {
    this.unanswered = null;
  }

  /** Call for every message of the server. */
  onMessage(id: number, errorCode: number): void {
    if (id === this.unanswered?.id || id === s2c_proto_id.s2c_start_game) this.forget();
    else if (id === s2c_proto_id.s2c_reconnect && errorCode === 0) this.unanswered?.send();
  }
}
