/*
 * Sells draws of three or ten gems, paid for by a timed free allowance, an advert or diamonds. A
 * draw is paid first, then each gem is picked at the pool's current level, and only then does the
 * pool gain experience, so a draw never profits from the level it brings about. The free allowance
 * is a count for the day plus the second at which the next one is ready, with 0 for no wait.
 */
import type { GemShopRow } from "#data/rows";
import type { s2c_gem_shop_info } from "#protocol";
import { FuncOpenId, RedPointId, ResourceId, SysAdTimesId } from "../../ids";
import type { Player, Prize } from "../../state";
import { mustRow, rowOf, rowsOf } from "../../tables";
import { advertsLeft, useAdvert } from "../economy/adverts";
import { grant } from "../economy/rewards";
import { pay } from "../economy/wallet";
import { type Feature, type RedPoint, type Transaction, withParent } from "../Feature";
import { Code, demand } from "../Refusal";
import { seconds } from "../records";
import { countDeed, Deed } from "./deeds";

/** Rows of `base_gem_shop`. */
enum Draw {
  FreeThree = 1,
  PaidThree = 2,
  AdvertTen = 3,
  PaidTen = 4,
}

const gemCountOf = (draw: Draw): number => (draw === Draw.FreeThree || draw === Draw.PaidThree ? 3 : 10);

const infoOf = ({ gemPool, freeGemDraws }: Player): s2c_gem_shop_info => ({
  lv: gemPool.lv,
  exp: gemPool.exp,
  free_three_times: freeGemDraws.used,
  free_three_timestamp: freeGemDraws.nextAt,
});

/**
 * Both limits must hold: draws left for today, and a wait that is over. A `nextAt` of 0 always
 * passes the second.
 */
export function isFreeDrawReady({ freeGemDraws: { used, nextAt } }: Player, now: number): boolean {
  return used < mustRow("base_gem_shop", Draw.FreeThree).buy_limit && nextAt <= seconds(now);
}

/**
 * Takes the price or throws a refusal, which ends the whole request. Rows other than the free one
 * and the advert one cost diamonds.
 */
function payFor(tx: Transaction, { id, cost, cd }: GemShopRow): void {
  const { player, now } = tx;
  if (id === Draw.FreeThree) {
    demand(isFreeDrawReady(player, now), Code.NothingLeftToday);
    // The wait counts from this draw: with a `cd` of 300, a draw at second 1000 makes the next one
    // ready at 1300.
    player.freeGemDraws = { used: player.freeGemDraws.used + 1, nextAt: seconds(now) + cd };
  } else if (id === Draw.AdvertTen) useAdvert(tx, SysAdTimesId.GemShopAdTenDraw);
  else pay(tx, [[ResourceId.Diamond, cost]]);
}

/** The level by the pool's weights, the kind evenly. */
function drawGem({ player, random }: Transaction): Prize {
  const chances = rowsOf("base_gem_pool").filter(({ pool_lv }) => pool_lv === player.gemPool.lv);
  const level = random.weighted(chances.map(({ gem_lv, weight }) => [gem_lv, weight]));
  const [gem] = random.draw(
    rowsOf("base_gem").filter(({ lv }) => lv === level),
    1,
  );
  return [gem.id, 1];
}

/** 0 on the last level. */
const expToRise = (lv: number): number => rowsOf("base_gem_pool_lv").find(({ pool_lv }) => pool_lv === lv)?.exp ?? 0;

function raisePool(player: Player, gained: number): void {
  let { lv, exp } = player.gemPool;
  exp += gained;
  // `lv++` hands over the old level, so its own price is taken off before the next is looked at.
  // If two levels ask for 10 and 20, 35 experience passes both and leaves 5. The test for 0 ends
  // the loop on the last level, where experience just piles up.
  while (expToRise(lv) > 0 && exp >= expToRise(lv)) exp -= expToRise(lv++);
  player.gemPool = { lv, exp };
}

/** Gems are drawn for free, for an advert or for diamonds, from a pool that improves with every draw. */
export const gemShop: Feature = {
  unlock: FuncOpenId.Shop,
  requests: {
    gem_shop_info: ({ player }) => infoOf(player),

    gem_shop_draw(tx, { base_id = 0 }) {
      const row = rowOf("base_gem_shop", base_id);
      demand(row);
      payFor(tx, row);
      const drawn = Array.from({ length: gemCountOf(row.id) }, () => drawGem(tx));
      raisePool(tx.player, row.exp);
      countDeed(tx.player, Deed.GemsDrawn);
      // Built after `raisePool`, so the client learns the new level and experience once it has the
      // reply.
      tx.afterReply("gem_shop_info", infoOf(tx.player));
      return { list: grant(tx, drawn) };
    },
  },
  redPoints(player, now) {
    const points: RedPoint[] = [];
    if (isFreeDrawReady(player, now)) points.push([RedPointId.ShopDraw3]);
    if (advertsLeft(player, SysAdTimesId.GemShopAdTenDraw) > 0) points.push([RedPointId.ShopDraw10]);
    return withParent(RedPointId.Shop, points);
  },
  newDay(tx) {
    // Drops a running wait along with the count, so the first free draw of a day is ready at once.
    tx.player.freeGemDraws = { used: 0, nextAt: 0 };
    tx.push("gem_shop_info", infoOf(tx.player));
  },
  passTime({ player, now }) {
    const { used, nextAt } = player.freeGemDraws;
    // A moment that has passed must be cleared, or `nextMoment` would go on naming a time that is
    // not in the future.
    if (nextAt > 0 && nextAt <= seconds(now)) player.freeGemDraws = { used, nextAt: 0 };
  },
  nextMoment: ({ freeGemDraws: { nextAt } }) => (nextAt > 0 ? nextAt * 1000 : undefined),
};
