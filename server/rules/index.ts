import type { Player } from "../state";
import { adBox } from "./activities/adBox";
import { gemShop } from "./activities/gemShop";
import { roulette } from "./activities/roulette";
import { seasonPass } from "./activities/seasonPass";
import { signIn } from "./activities/signIn";
import { welfare } from "./activities/welfare";
import { arena } from "./arena/arena";
import { dungeons } from "./battle/dungeons";
import { kills } from "./battle/kills";
import { stages } from "./battle/stages";
import { dayOf, startOf } from "./calendar";
import { adverts } from "./economy/adverts";
import { items } from "./economy/items";
import { privileges } from "./economy/privileges";
import { wallet } from "./economy/wallet";
import type { Feature, RedPoint, Transaction } from "./Feature";
import { guide } from "./guide";
import { appearances } from "./hero/appearances";
import { hero } from "./hero/attributes";
import { equipment } from "./hero/equipment";
import { gems } from "./hero/gems";
import { growth } from "./hero/growth";
import { relics } from "./hero/relics";
import { runeForge } from "./hero/runeForge";
import { runes } from "./hero/runes";
import { talents } from "./hero/talents";
import { wings } from "./hero/wings";
import { leaderboards } from "./social/leaderboards";
import { mail } from "./social/mail";
import { redeemCodes } from "./social/redeemCodes";
import { unlocks } from "./unlocks";

/** Every feature of the game. A new one needs its own file, an entry here, and its fields in `Player`. */
export const FEATURES: readonly Feature[] = [
  // Hero
  hero,
  growth,
  equipment,
  gems,
  relics,
  runes,
  runeForge,
  appearances,
  wings,
  talents,

  // Economy
  wallet,
  items,
  privileges,
  adverts,

  // Battle
  stages,
  kills,
  dungeons,
  arena,

  // Activities
  adBox,
  gemShop,
  signIn,
  seasonPass,
  roulette,
  welfare,

  // Social
  leaderboards,
  mail,
  redeemCodes,

  unlocks,
  guide,
];

export const redPointsOf = (player: Player, now: number): RedPoint[] =>
  FEATURES.filter(({ unlock }) => unlock === undefined || player.features.includes(unlock)).flatMap(
    (feature) => feature.redPoints?.(player, now) ?? [],
  );

/** Does what has become due since the last time; several missed days count as one. */
export function passTime(tx: Transaction): void {
  const today = dayOf(tx.now);
  // Also when the clock was set back: the player does not wait for the later day to come again.
  if (today !== tx.player.day) {
    tx.player.day = today;
    for (const feature of FEATURES) feature.newDay?.(tx);
  }
  for (const feature of FEATURES) feature.passTime?.(tx);
}

export function logIn(tx: Transaction): void {
  passTime(tx);
  for (const feature of FEATURES) feature.logIn?.(tx);
}

/** When something next happens by itself, in milliseconds since 1970. */
export function nextMoment(player: Player): number {
  const moments = FEATURES.map((feature) => feature.nextMoment?.(player) ?? Number.POSITIVE_INFINITY);
  return Math.min(startOf(player.day + 1), ...moments);
}
