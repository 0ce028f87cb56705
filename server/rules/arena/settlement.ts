import { ARENA_SETTLEMENT_HOUR, ARENA_STAGE_WEEKDAYS } from "../../config";
import { mustRow, rowsOf } from "../../tables";
import type { Transaction } from "../Feature";
import { isWithin } from "../records";
import { letterFrom, MailTemplate, sendMail } from "../social/mail";
import { placeOf } from "./ranking";

/** `settle_type` of `base_arena_settle`. */
const DAILY = 1;
const STAGE = 2;

/** The first daily settlement after a moment, in milliseconds since 1970. */
function nextSettlement(after: number): number {
  const date = new Date(after);
  date.setHours(ARENA_SETTLEMENT_HOUR, 0, 0, 0);
  if (date.getTime() <= after) date.setDate(date.getDate() + 1);
  return date.getTime();
}

/** The first settlement after a moment that also ends a stage of the ladder. */
function nextStageSettlement(after: number): number {
  const next = nextSettlement(after);
  return ARENA_STAGE_WEEKDAYS.includes(new Date(next).getDay()) ? next : nextStageSettlement(next);
}

/** The player's next settlement of each kind. When the clock was set back, they stay where they were. */
export function comingSettlements({ player, now }: Transaction): { daily: number; stage: number } {
  const daily = Math.max(player.arena.settlesAt, nextSettlement(now));
  return { daily, stage: nextStageSettlement(daily - 1) };
}

/** Settles what has become due; of missed settlements each kind counts once. True when a stage has ended. */
export function settle(tx: Transaction): boolean {
  const { player, now } = tx;
  const due = player.arena.settlesAt;
  const next = comingSettlements(tx).daily;
  if (due !== next) player.arena = { ...player.arena, settlesAt: next };
  if (due === 0 || due > now) return false;
  mailReward(tx, DAILY, MailTemplate.ArenaDaily);
  if (nextStageSettlement(due - 1) > now) return false;
  mailReward(tx, STAGE, MailTemplate.ArenaStage);
  startNextStage(tx);
  return true;
}

function mailReward({ player, now }: Transaction, type: number, template: MailTemplate): void {
  const place = placeOf(player.arena);
  const row = rowsOf("base_arena_settle").find(
    ({ area_id, settle_type, rank }) => area_id === player.arena.area && settle_type === type && isWithin(place, rank),
  );
  if (row) sendMail(player, now, letterFrom(template, place, row.reward));
}

function startNextStage({ player }: Transaction): void {
  const { id, advance_id, advance_rank, eliminate_id, eliminate_rank } = mustRow("base_arena_area", player.arena.area);
  const place = placeOf(player.arena);
  let area = id;
  if (advance_id > 0 && place <= advance_rank) area = advance_id;
  else if (eliminate_id > 0 && place >= eliminate_rank) area = eliminate_id;
  player.arena = { ...player.arena, area, place: area === id ? place : 0, robots: [], peakRobots: [] };
  // A duel that is being fought still pays, but its opponent has left the ranking.
  if (player.duel) player.duel = { ...player.duel, opponent: 0 };
}
