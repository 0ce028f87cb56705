import type { MonsterRow } from "#data/rows";
import type { t_reward } from "#protocol";
import { BattleAttributeId, ConstId, PosType, RATIO_SCALE, ResourceId } from "../../ids";
import type { Player, Prize } from "../../state";
import { constant, mustRow } from "../../tables";
import { countDeed, Deed } from "../activities/deeds";
import { grant } from "../economy/rewards";
import type { Feature, Transaction } from "../Feature";
import { attributesOf } from "../hero/attributes";
import { kindFor } from "../hero/equipment";
import { checkUnlocks } from "../unlocks";
import { countDungeonKill, runningDungeon } from "./dungeons";
import { countStageKill } from "./stages";

const POSITIONS = Object.values(PosType).filter((position) => typeof position === "number");

/** What killed monsters pay, in stages and dungeons alike. */
export const kills: Feature = {
  requests: {
    // Never refused: the client pairs replies with its reports by their order.
    kill_monster: (tx, { base_monster_id = 0 }) => ({ list: payKill(tx, base_monster_id) }),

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
  countDeed(player, Deed.MonsterKilled);

  const monster = mustRow("base_monster", id);
  const prizes = [...experienceFor(player, monster), ...dropsOf(tx, monster), ...takeFirstKill(player, id)];
  if (player.battle.kind === "stage") countStageKill(tx, player.battle, id);
  else prizes.push(...countDungeonKill(tx, player.battle, monster));
  const rewards = grant(tx, prizes);
  checkUnlocks(tx);
  return rewards;
}

function experienceFor(player: Player, { exp }: MonsterRow): Prize[] {
  const bonus = new Map(attributesOf(player)).get(BattleAttributeId.ExpPercent) ?? 0;
  const amount = Math.floor((exp * (RATIO_SCALE + bonus)) / RATIO_SCALE);
  return amount > 0 ? [[ResourceId.Experience, amount]] : [];
}

function dropsOf({ player, random }: Transaction, { drop_id }: MonsterRow): Prize[] {
  const { reward = [], equip_chance, quality_weight } = mustRow("base_drop", drop_id);
  const prizes = reward
    .filter(([, , , chance]) => random.happens(chance))
    .map(([id, least, most]): Prize => [id, random.between(least, most)]);
  if (!random.happens(equip_chance)) return prizes;
  const [position] = random.draw(POSITIONS, 1);
  return [...prizes, [kindFor(position, player.stage).id, 1, random.weighted(quality_weight)]];
}

/** Notes the monster as beaten, and gives what the first victory over it brings. */
function takeFirstKill(player: Player, id: number): readonly Prize[] {
  if (player.beaten.includes(id)) return [];
  player.beaten = [...player.beaten, id];
  return new Map(constant<[monster: number, prizes: Prize[]][]>(ConstId.FirstKillRewards)).get(id) ?? [];
}
