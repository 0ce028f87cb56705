import type { t_reward } from "#protocol";
import type { Player } from "../../state";
import { mustRow } from "../../tables";
import { grant } from "../economy/rewards";
import type { Feature, Transaction } from "../Feature";
import { checkUnlocks } from "../unlocks";
import { countDungeonKill, runningDungeon } from "./dungeons";
import { takeLoot } from "./loot";
import { countStageKill } from "./stages";

/** What killed monsters pay, in stages and dungeons alike. */
export const kills: Feature = {
  requests: {
    // Never refused: the client pairs replies with its reports by their order.
    kill_monster: (tx, { base_monster_id = 0 }) => ({
      list: takePrepaid(tx.player, base_monster_id) ?? payKill(tx, base_monster_id),
    }),

    // The last kill wins a run. If it is still running, kill reports were lost with a connection: they count now.
    dungeon_pass_success(tx, { base_id }) {
      for (const id of runningDungeon(tx.player, base_id)?.monsters ?? []) payKill(tx, id);
      return { ret: 1 };
    },
  },
};

/** Pays nothing for a monster that is not left in the player's battle. */
function payKill(tx: Transaction, id: number): t_reward[] {
  const { player } = tx;
  const at = player.battle?.monsters.indexOf(id) ?? -1;
  if (!player.battle || at < 0) return [];
  player.battle = { ...player.battle, monsters: player.battle.monsters.toSpliced(at, 1) };

  const prizes = takeLoot(tx, id);
  if (player.battle.kind === "stage") countStageKill(tx, player.battle, id);
  else prizes.push(...countDungeonKill(tx, player.battle, mustRow("base_monster", id)));
  const rewards = grant(tx, prizes);
  checkUnlocks(tx);
  return rewards;
}

/** What the win of the stage has already paid for this kill. Each payment answers one report. */
function takePrepaid(player: Player, id: number): t_reward[] | undefined {
  const prepaid = player.battle?.prepaid ?? [];
  const at = prepaid.findIndex(({ monster }) => monster === id);
  if (!player.battle || at < 0) return undefined;
  player.battle = { ...player.battle, prepaid: prepaid.toSpliced(at, 1) };
  return [...prepaid[at].rewards];
}
