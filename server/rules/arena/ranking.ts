/*
 * Keeps the order of the arena as an array of robots plus the player's place, a number. The player
 * has no element in the array; his row is inserted when a list is built for the client. overtake
 * therefore has to change the array and the number together.
 */
import { numberToLong, type t_arena_rank_elem } from "#protocol";
import { ARENA_PEAK_RATIOS, ARENA_RATIOS } from "../../config";
import type { Arena, ArenaRobot, HeroSnapshot, Player } from "../../state";
import { mustRow, rowsOf } from "../../tables";
import type { Transaction } from "../Feature";
import { heroPower } from "../hero/attributes";
import { wornOf } from "../records";
import { makeRobots, robotPower, snapshotOf } from "./robots";

const peakArea = () => rowsOf("base_arena_area").at(-1)!;

/** A player who has just entered an area stands last. */
export function placeOf({ area, place }: Arena): number {
  // With 49 robots the last place is 50. A stored 0 stands for last, and a place beyond the end is
  // cut down to it.
  const last = mustRow("base_arena_area", area).robot_num + 1;
  return place > 0 ? Math.min(place, last) : last;
}

/** The player's arena, filled with robots when it has none yet. They keep the strength that the hero has now. */
export function populatedArena({ player, random }: Transaction): Arena {
  // An arena with robots is returned as it is, so their strength stays fixed until the list is
  // emptied at the end of a stage.
  if (player.arena.robots.length > 0) return player.arena;
  player.arena = {
    ...player.arena,
    model: snapshotOf(player),
    robots: makeRobots(random, mustRow("base_arena_area", player.arena.area).robot_num, ARENA_RATIOS),
    peakRobots: makeRobots(random, peakArea().num, ARENA_PEAK_RATIOS),
  };
  return player.arena;
}

/** Swaps the player with a robot that stands higher; false when it does not. */
export function overtake(player: Player, robotId: number): boolean {
  const { arena } = player;
  const place = placeOf(arena);
  const index = arena.robots.findIndex(({ id }) => id === robotId);
  // Robots above the player have rank index + 1, those below him index + 2. At place 7 the robot
  // at index 6 is rank 8, and 7 >= 7 refuses the swap.
  if (index < 0 || index + 1 >= place) return false;
  // From place 50 a win against rank 7 takes the robot from index 6 and puts it back at index 48.
  // With the player inserted at 7, it stands 50th and the others keep their ranks.
  const robots = arena.robots.toSpliced(index, 1).toSpliced(place - 2, 0, arena.robots[index]);
  player.arena = { ...arena, robots, place: index + 1 };
  return true;
}

const robotRow = (model: HeroSnapshot, robot: ArenaRobot): t_arena_rank_elem => ({
  id: numberToLong(robot.id),
  name: robot.name,
  fight: numberToLong(robotPower(model, robot)),
  equip_appearance_ids: [...robot.appearances],
  equip_base_ids: [],
});

const ownRow = (player: Player): t_arena_rank_elem => ({
  id: numberToLong(player.id),
  name: player.name,
  fight: numberToLong(heroPower(player)),
  equip_appearance_ids: [...player.wornAppearances],
  equip_base_ids: wornOf(player.equips, player.worn).map(({ base_id }) => base_id),
});

const ranked = (rows: t_arena_rank_elem[]): t_arena_rank_elem[] =>
  rows.map((row, index) => ({ ...row, rank: index + 1 }));

export function ownRanking(tx: Transaction): t_arena_rank_elem[] {
  const arena = populatedArena(tx);
  const rows = arena.robots.map((robot) => robotRow(arena.model, robot));
  return ranked(rows.toSpliced(placeOf(arena) - 1, 0, ownRow(tx.player)));
}

export function peakRanking(tx: Transaction): t_arena_rank_elem[] {
  const { area, model, peakRobots } = populatedArena(tx);
  // In the top area the player's own ranking is the peak. Elsewhere he is not in the peak list, so
  // its robots fill every place.
  return area === peakArea().id ? ownRanking(tx) : ranked(peakRobots.map((robot) => robotRow(model, robot)));
}
