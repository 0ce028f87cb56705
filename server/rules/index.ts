import type { Player } from "../state";
import { adBox } from "./adBox";
import { adverts } from "./adverts";
import { hero } from "./attributes";
import { dayOf, startOf } from "./calendar";
import { dungeons } from "./dungeons";
import { equipment } from "./equipment";
import type { Feature, RedPoint, Step } from "./Feature";
import { gems } from "./gems";
import { growth } from "./growth";
import { items } from "./items";
import { looks } from "./looks";
import { mail } from "./mail";
import { privileges } from "./privileges";
import { purse } from "./purse";
import { relics } from "./relics";
import { runes } from "./runes";
import { stages } from "./stages";
import { talents } from "./talents";
import { unlocks } from "./unlocks";
import { welfare } from "./welfare";
import { wings } from "./wings";

/** The game, feature by feature. A new one needs its own file, a place here, and its fields in the player's record. */
export const FEATURES: readonly Feature[] = [
  hero,
  growth,
  purse,
  items,
  equipment,
  gems,
  relics,
  runes,
  looks,
  wings,
  privileges,
  talents,
  stages,
  dungeons,
  adverts,
  adBox,
  welfare,
  mail,
  unlocks,
];

export const redPointsOf = (player: Player, now: number): RedPoint[] =>
  FEATURES.filter(({ unlock }) => unlock === undefined || player.features.includes(unlock)).flatMap(
    (feature) => feature.redPoints?.(player, now) ?? [],
  );

/** Does what has become due since the last time; several missed days count as one. */
export function passTime(step: Step): void {
  const today = dayOf(step.now);
  // Also when the clock was set back: nobody has to wait for the day from which he came.
  if (today !== step.player.day) {
    step.player.day = today;
    for (const feature of FEATURES) feature.newDay?.(step);
  }
  for (const feature of FEATURES) feature.passTime?.(step);
}

/** When something next happens by itself, in milliseconds since 1970. */
export function nextMoment(player: Player): number {
  const moments = FEATURES.map((feature) => feature.nextMoment?.(player) ?? Number.POSITIVE_INFINITY);
  return Math.min(startOf(player.day + 1), ...moments);
}
