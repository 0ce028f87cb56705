/*
 * Takes a dungeon run from its entry to a win or a loss. dungeon_enter checks level and attempts
 * and sets player.battle; countDungeonKill wins the run at the last kill, while dungeon_pass_fail
 * marks it lost and keeps the survivors for the next entry. The battle's status ties them
 * together: once it is no longer "running", neither outcome can follow. Progress is stored as one
 * row id for each dungeon, and dungeonList fills in the defaults.
 */
import type { DungeonRow, MonsterRow } from "#data/rows";
import { longToNumber, numberToLong, type t_dungeon, type t_dungeon_monster } from "#protocol";
import { ABYSS_FRAGMENTS } from "../../config";
import { ConstId, DungeonType, FuncOpenId, RedPointId, SysAdTimesId } from "../../ids";
import { type Battle, changed, type Player, type Prize, type Survivor } from "../../state";
import { constant, mustRow, rowOf } from "../../tables";
import { countDeed, Deed } from "../activities/deeds";
import { useAdvert } from "../economy/adverts";
import { changedRecords, type Feature, projection, type RedPoint, type Transaction, withParent } from "../Feature";
import { battleUnit } from "../hero/attributes";
import { randomFragment } from "../hero/runes";
import { Code, demand } from "../Refusal";
import { attrRecords, pairsOf } from "../records";
import { monstersOf, wavesOf } from "./waves";

const TREASURE = DungeonType.TYPE1;
const ABYSS = DungeonType.TYPE2;
/** The row of `base_func_open` that shows the abyss. */
const ABYSS_FEATURE = 18;

/**
 * player.dungeons has no entry for a dungeon until its progress first moves, so firstRow is the
 * level open at the start.
 */
const KINDS = {
  [TREASURE]: { firstRow: 1, advert: SysAdTimesId.Dungeon1ADAddTime },
  [ABYSS]: { firstRow: 1001, advert: SysAdTimesId.Dungeon2ADAddTime },
};

type Progress = Required<t_dungeon> & { type: DungeonType };

/** The player's progress in each visible dungeon. */
const dungeonList = (player: Player): Progress[] =>
  (player.features.includes(ABYSS_FEATURE) ? [TREASURE, ABYSS] : [TREASURE]).map((type) => ({
    type,
    base_id: player.dungeons[type] ?? KINDS[type].firstRow,
    times: player.dungeonTries[type] ?? 0,
    total_times: constant<Record<number, number>>(ConstId.DungeonAttempts)[type] + (player.dungeonExtras[type] ?? 0),
  }));

/**
 * Searches the visible dungeons only, so a missing type, an unknown one and the abyss before it is
 * shown are all refused here.
 */
function progressIn(player: Player, type: number | undefined): Progress {
  const progress = dungeonList(player).find((entry) => entry.type === type);
  demand(progress);
  return progress;
}

const hasAttempt = ({ times, total_times }: Progress): boolean => times < total_times;

/**
 * Gives the battle only while it is an undecided run of exactly this row. Reports that are late,
 * repeated or about another level get null and change nothing.
 */
export const runningDungeon = ({ battle }: Player, row: number | undefined): Battle | null =>
  battle?.kind === "dungeon" && battle.id === row && battle.status === "running" ? battle : null;

/** The treasure dungeon and the abyss. A lost run is resumed at the monsters that it left alive. */
export const dungeons: Feature = {
  unlock: FuncOpenId.Dungeon,
  requests: {
    dungeon_info: ({ player }) => ({ info: dungeonList(player) }),

    dungeon_enter({ player }, { type, base_id = 0 }) {
      const progress = progressIn(player, type);
      const row = rowOf("base_dungeon", base_id);
      // Without this check, type 2 with treasure row 1 would pass the next line, as 1 <= 1001. A
      // row that does not exist fails here too.
      demand(row?.type === progress.type);
      // Abyss layers can be repeated up to the highest one reached: at 1003, layer 1001 is
      // allowed. The treasure dungeon admits the current level alone, so at 2 level 1 is closed.
      demand(type === ABYSS ? base_id <= progress.base_id : base_id === progress.base_id);
      demand(hasAttempt(progress), Code.NothingLeftToday);
      // An attempt is spent on entering, whatever the outcome, and resuming a lost run spends
      // another.
      player.dungeonTries = changed(player.dungeonTries, progress.type, 1);
      countDeed(player, Deed.DungeonEntered);

      // The survivors are read but not removed. Only a win or the next reported loss replaces
      // them, so a run broken off without a report can be resumed at the same monsters.
      const survivors = player.survivors.filter(({ dungeon }) => dungeon === base_id);
      player.battle = {
        kind: "dungeon",
        id: base_id,
        status: "running",
        waves: [],
        monsters: monstersToFight(row, survivors),
      };
      return { obj_list: [battleUnit(player)], monster_list: survivors.map(survivorRecord) };
    },

    dungeon_pass_fail({ player }, { base_id, monster_list = [] }) {
      const battle = runningDungeon(player, base_id);
      if (!battle) return { ret: 1 };
      // The battle stays in place as lost instead of being cleared; kills that still arrive can
      // then no longer win it.
      player.battle = { ...battle, status: "lost" };
      replaceSurvivors(player, battle.id, readSurvivors(battle, monster_list));
      return { ret: 1 };
    },

    dungeon_ad_total_times(tx, request) {
      // Takes the type from the progress found, not from the request, so it is certain to be a key
      // of KINDS.
      const { type } = progressIn(tx.player, request.type);
      useAdvert(tx, KINDS[type].advert);
      tx.player.dungeonExtras = changed(tx.player.dungeonExtras, type, 1);
      return { ret: 1 };
    },
  },
  projections: {
    dungeon_update: projection("dungeon_info", dungeonList, (before, now) =>
      changedRecords(before, now, ({ type }) => type).map((update) => ({ update })),
    ),
  },
  redPoints(player) {
    const playable = dungeonList(player).filter(hasAttempt);
    return withParent(
      RedPointId.Dungeon,
      playable.map(({ type }): RedPoint => [RedPointId.DungeonType, type]),
    );
  },
  newDay({ player }) {
    // dungeonList reads a missing entry as 0, so empty records are enough. Progress and survivors
    // outlast the day.
    player.dungeonTries = {};
    player.dungeonExtras = {};
  },
};

/** What a counted kill brings in a dungeon beyond the monster's own drops. The last one wins the run. */
export function countDungeonKill({ player, random }: Transaction, battle: Battle, monster: MonsterRow): Prize[] {
  const row = mustRow("base_dungeon", battle.id);
  const { rune_weight, rune_lv } = row;
  // A row without weights or levels gives no fragments, nor does a monster type that
  // ABYSS_FRAGMENTS does not list. Each fragment is drawn separately.
  const fragments =
    rune_weight && rune_lv
      ? Array.from({ length: ABYSS_FRAGMENTS[monster.type] ?? 0 }, () =>
          randomFragment(random, random.weighted(rune_weight), random.between(...rune_lv)),
        )
      : [];
  // The caller must already have taken the killed monster out of the list, since an empty list is
  // what marks the last kill. Fragments are returned even when the run is not won.
  if (battle.monsters.length > 0 || battle.status !== "running") return fragments;

  player.battle = { ...battle, status: "won" };
  replaceSurvivors(player, row.id, []);
  // Only a win at the highest level reached moves progress: with 1003 reached, 1001 changes
  // nothing and 1003 opens 1004. The following row must be of the same type, so the last layer
  // stays.
  const isHighest = dungeonList(player).some(({ base_id }) => base_id === row.id);
  if (isHighest && rowOf("base_dungeon", row.id + 1)?.type === row.type) {
    player.dungeons = { ...player.dungeons, [row.type]: row.id + 1 };
  }
  // The row's reward comes with every win, including that of a repeated abyss layer.
  return [...fragments, ...(row.reward ?? []).flatMap(pairsOf)];
}

/** As the client spawns them: from the first wave that has survivors, and in such a wave only those. */
function monstersToFight(row: DungeonRow, survivors: readonly Survivor[]): number[] {
  const survivorsOf = (id: number) => survivors.filter(({ wave }) => wave === id).map(({ base_id }) => base_id);
  const waves = wavesOf(row);
  const first = Math.max(
    0,
    waves.findIndex((id) => survivorsOf(id).length > 0),
  );
  // With three waves and survivors only in the second, the first is skipped, the second holds just
  // its survivors and the third comes whole. Without survivors findIndex gives -1, which is raised
  // to 0, and all waves are fought.
  return waves.slice(first).flatMap((id) => (survivorsOf(id).length > 0 ? survivorsOf(id) : monstersOf(id)));
}

/** Only a monster of this run that has not been reported as killed can be kept. */
function readSurvivors(battle: Battle, reported: readonly t_dungeon_monster[]): Survivor[] {
  const waves = wavesOf(mustRow("base_dungeon", battle.id));
  // A copy, because each accepted monster is taken out below. With one elite alive, a second
  // reported elite finds none left and is dropped.
  const alive = [...battle.monsters];
  const survivors: Survivor[] = [];
  for (const { base_id = 0, waves_id: wave = 0, hp = 0, attr_list = [] } of reported) {
    // A survivor in a later wave makes the next run skip the waves before it, so the wave must
    // belong to this level and contain such a monster.
    if (hp <= 0 || !alive.includes(base_id) || !waves.includes(wave) || !monstersOf(wave).includes(base_id)) continue;
    alive.splice(alive.indexOf(base_id), 1);
    const attrs = attr_list.map(({ id = 0, val }): [number, number] => [id, longToNumber(val)]);
    survivors.push({ dungeon: battle.id, base_id, wave, hp, attrs });
  }
  return survivors;
}

function replaceSurvivors(player: Player, row: number, survivors: readonly Survivor[]): void {
  // Survivors of other levels are kept. An empty list just clears this level, as after a win.
  player.survivors = [...player.survivors.filter(({ dungeon }) => dungeon !== row), ...survivors];
}

/**
 * The id is the position in this reply, counted from 1; it is not stored with the survivor.
 */
const survivorRecord = ({ base_id, wave, hp, attrs }: Survivor, index: number): t_dungeon_monster => ({
  id: numberToLong(index + 1),
  base_id,
  waves_id: wave,
  hp,
  attr_list: attrRecords(attrs),
});
