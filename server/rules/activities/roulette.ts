/*
 * Turns a wheel of weighted prizes for tickets, with a grand prize guaranteed after a long enough
 * run without it. The player's count of draws since the last grand prize drives the guarantee and
 * the number shown to the client.
 */
import type { t_lucky_roulette } from "#protocol";
import { GRAND_PRIZE_DRAWS, WHEEL } from "../../config";
import { FuncOpenId, ItemId, RedPointId } from "../../ids";
import type { Player } from "../../state";
import { grant } from "../economy/rewards";
import { amountOf, pay } from "../economy/wallet";
import type { Feature, Transaction } from "../Feature";
import { demand } from "../Refusal";
import { rewardRecord } from "../records";

/**
 * The first slot of `WHEEL` is the grand prize, so its place in the list matters.
 */
const [GRAND_PRIZE] = WHEEL;
const WEIGHTS = WHEEL.map((slot) => [slot, slot.weight] as const);

const drawsLeft = (player: Player): number => GRAND_PRIZE_DRAWS - player.drawsSinceGrandPrize;

function spin(tx: Transaction): t_lucky_roulette {
  const { player, random } = tx;
  // With a limit of 80, 79 draws without the grand prize leave 1, and the next draw skips the
  // weights. Winning it by luck resets the count as well.
  const slot = drawsLeft(player) <= 1 ? GRAND_PRIZE : random.weighted(WEIGHTS);
  player.drawsSinceGrandPrize = slot === GRAND_PRIZE ? 0 : player.drawsSinceGrandPrize + 1;
  return { index: WHEEL.indexOf(slot) + 1, reward_list: grant(tx, [slot.prize]) };
}

/** A wheel of prizes that turns once for each ticket. */
export const roulette: Feature = {
  unlock: FuncOpenId.LuckyRoulette,
  requests: {
    lucky_roulette_info: ({ player }) => ({
      list: WHEEL.map(({ prize }, at) => ({ index: at + 1, reward_list: [rewardRecord(prize)] })),
      times: drawsLeft(player),
    }),

    lucky_roulette_draw(tx, { times = 0 }) {
      // Must come before `pay`, which would otherwise be asked for a negative or fractional number
      // of tickets.
      demand(times === 1 || times === 10);
      pay(tx, [[ItemId.RouletteTicket, times]]);
      // `list` is evaluated before `times`, so the number left already counts these draws.
      return { list: Array.from({ length: times }, () => spin(tx)), times: drawsLeft(tx.player) };
    },
  },
  redPoints: (player) => (amountOf(player, ItemId.RouletteTicket) > 0 ? [[RedPointId.LuckyRoulette]] : []),
};
