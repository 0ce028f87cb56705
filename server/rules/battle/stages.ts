import type { StageRow } from "#data/rows";
import { STAGE_NOTICE_DELAY_MS, STAGE_NOTICE_LATEST_MS } from "../../config";
import { ConstId, RedPointId } from "../../ids";
import type { Battle, Player } from "../../state";
import { constant, loopedId, mustRow } from "../../tables";
import { countDeed, Deed } from "../activities/deeds";
import { grant } from "../economy/rewards";
import type { Feature, Transaction } from "../Feature";
import { battleUnit } from "../hero/attributes";
import { demand } from "../Refusal";
import { checkUnlocks } from "../unlocks";
import { takeLoot } from "./loot";
import { monstersOf, wavesOf } from "./waves";

const STAGE_LOOP = 1;

/** Late stages fight the last rows again and again. */
const stageRow = (stage: number): StageRow => mustRow("base_class", loopedId(STAGE_LOOP, stage));

const canClaim = ({ stage, claimedStage }: Player): boolean => stage > claimedStage + 1;

const runningStage = ({ battle }: Player): Battle | null =>
  battle?.kind === "stage" && battle.status === "running" ? battle : null;

/** The main stages: entering, winning and losing the next one, and the reward of each that was passed. */
export const stages: Feature = {
  requests: {
    enter_scene(tx) {
      const { player } = tx;
      if (player.stageNoticeAt > 0) announceStage(tx);
      const row = stageRow(player.stage);
      const waves = wavesOf(row);
      player.entries++;
      player.allEntries++;
      player.battle = {
        kind: "stage",
        id: player.stage,
        status: "running",
        waves,
        monsters: waves.flatMap(monstersOf),
      };
      countDeed(player, Deed.StageEntered);
      return {
        obj_list: [battleUnit(player)],
        main_stage_id: player.stage,
        chase_monster_id: row.chase_monster_id ?? 0,
        enter_times: player.entries,
        chase_kill_num: player.chaseKills,
      };
    },

    pass_waves_id(tx, { base_id }) {
      const battle = runningStage(tx.player);
      if (!battle) return;
      const waves = battle.waves.filter((id) => id !== base_id);
      tx.player.battle = { ...battle, waves };
      if (waves.length > 0) return;
      winStage(tx, tx.player.battle);
      payUnreportedKills(tx);
      checkUnlocks(tx);
    },

    fail_stage_id({ player }) {
      const battle = runningStage(player);
      if (battle) player.battle = { ...battle, status: "lost" };
    },

    main_stage_info({ player }) {
      player.stageNoticeAt = 0;
      return { stage_id: player.stage, reward_base_id: player.claimedStage };
    },

    main_stage_reward(tx) {
      const { player } = tx;
      demand(canClaim(player));
      player.claimedStage++;
      const list = grant(tx, stageRow(player.claimedStage).pass_reward ?? []);
      return { reward_base_id: player.claimedStage, list };
    },
  },
  redPoints: (player) => (canClaim(player) ? [[RedPointId.StageReward]] : []),
  // An older save may hold won stages whose kills were never paid.
  logIn(tx) {
    const { player } = tx;
    payUnreportedKills(tx);
    const unbeaten = monstersBefore(player.stage).filter((id) => !player.beaten.includes(id));
    for (const id of unbeaten) grant(tx, takeLoot(tx, id));
    checkUnlocks(tx);
  },
  passTime(tx) {
    if (tx.player.stageNoticeAt > 0 && tx.player.stageNoticeAt <= tx.now) announceStage(tx);
  },
  nextMoment: ({ stageNoticeAt }) => stageNoticeAt || undefined,
};

/** The next stage counts at once. The chase monster comes after the win. */
function winStage({ player, now }: Transaction, battle: Battle): void {
  const chaser = stageRow(battle.id).chase_monster_id;
  player.battle = { ...battle, status: "won", monsters: chaser ? [...battle.monsters, chaser] : battle.monsters };
  if (player.stage !== battle.id || player.stage >= constant(ConstId.MaxStage)) return;
  player.stage++;
  player.entries = 0;
  player.stageNoticeAt = now + (chaser ? STAGE_NOTICE_LATEST_MS : STAGE_NOTICE_DELAY_MS);
}

/**
 * A won stage can't be played again, so it pays for all monsters of its waves, also those whose reports were lost.
 * The last kill is always reported after the win; `prepaid` keeps the answer for it.
 */
function payUnreportedKills(tx: Transaction): void {
  const { battle } = tx.player;
  if (battle?.kind !== "stage" || battle.status !== "won") return;
  const chaser = stageRow(battle.id).chase_monster_id;
  const unreported = battle.monsters.filter((id) => id !== chaser);
  const prepaid = unreported.map((monster) => ({ monster, rewards: grant(tx, takeLoot(tx, monster)) }));
  tx.player.battle = { ...battle, monsters: battle.monsters.filter((id) => id === chaser), prepaid };
}

function announceStage(tx: Transaction): void {
  tx.player.stageNoticeAt = 0;
  tx.push("pass_stage_id", { stage_id: tx.player.stage });
}

/** What a counted kill means for a stage: only that of the chase monster means something. */
export function countStageKill({ player, now }: Transaction, battle: Battle, monster: number): void {
  if (monster !== stageRow(battle.id).chase_monster_id) return;
  player.chaseKills++;
  if (player.stageNoticeAt > 0) player.stageNoticeAt = now + STAGE_NOTICE_DELAY_MS;
}

/** The monsters of the waves of all earlier stages. A row that is fought again and again counts once. */
function monstersBefore(stage: number): number[] {
  const rows = new Set(Array.from({ length: stage - 1 }, (_, before) => stageRow(before + 1)));
  return [...rows].flatMap(wavesOf).flatMap(monstersOf);
}

/** Puts the player before a stage, as if everything up to it had been beaten. */
export function setStage(player: Player, stage: number): void {
  player.beaten = [...new Set([...player.beaten, ...monstersBefore(stage)])];
  player.stage = stage;
  player.entries = 0;
}
