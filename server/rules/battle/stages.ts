import type { StageRow } from "#data/rows";
import { RedPointId } from "../../ids";
import type { Player } from "../../state";
import { loopedId, mustRow } from "../../tables";
import { grant } from "../economy/rewards";
import type { Feature } from "../Feature";
import { battleUnit } from "../hero/attributes";
import { demand } from "../Refusal";

const STAGE_LOOP = 1;

/** Late stages fight the last rows again and again. */
const stageRow = (stage: number): StageRow => mustRow("base_class", loopedId(STAGE_LOOP, stage));

const canClaim = ({ stage, claimedStage }: Player): boolean => stage > claimedStage + 1;

/** The main stages: entering the next one, and the reward of each that was passed. */
export const stages: Feature = {
  requests: {
    enter_scene({ player }) {
      player.entries++;
      player.allEntries++;
      return {
        obj_list: [battleUnit(player)],
        main_stage_id: player.stage,
        chase_monster_id: stageRow(player.stage).chase_monster_id ?? 0,
        enter_times: player.entries,
        chase_kill_num: player.chaseKills,
      };
    },

    main_stage_info: ({ player }) => ({ stage_id: player.stage, reward_base_id: player.claimedStage }),

    main_stage_reward(tx) {
      const { player } = tx;
      demand(canClaim(player));
      player.claimedStage++;
      const list = grant(tx, stageRow(player.claimedStage).pass_reward ?? []);
      return { reward_base_id: player.claimedStage, list };
    },
  },
  redPoints: (player) => (canClaim(player) ? [[RedPointId.StageReward]] : []),
};

/** Puts the player before a stage, as if everything up to it had been beaten. */
export function setStage(player: Player, stage: number): void {
  const passed = new Set(Array.from({ length: stage - 1 }, (_, before) => stageRow(before + 1)));
  const waves = [...passed].flatMap((row) => [...row.waves_ids, ...row.boss_waves]);
  player.beaten = [...new Set([...player.beaten, ...waves.flatMap((id) => mustRow("base_waves", id).monster_id)])];
  player.stage = stage;
  player.entries = 0;
}
