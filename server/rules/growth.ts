import type { HeroLevelUpRow, HeroSacrificeUpRow, RewardPair } from "../../src/data/rows";
import type { Amounts, Player } from "../state";
import { constant, loopedId, mustRow } from "../tables";
import { useAdvert } from "./adverts";
import type { Feature, RedPoint, Step } from "./Feature";
import { type AttributeList, sumOf } from "./power";
import { canPay, ESSENCE, EXPERIENCE, pay } from "./purse";
import { demand } from "./Refusal";
import { pairsOf } from "./records";

/** Level and sacrifice level grow by one rule, with tables, a currency and an advert counter of their own. */
export const LEVEL = {
  level: "lv",
  granted: "lvAttrs",
  cap: 8,
  loop: 2,
  advert: 7,
  row: (lv: number) => mustRow("base_hero_lv_up", lv),
  price: (row: HeroLevelUpRow | HeroSacrificeUpRow): RewardPair => [EXPERIENCE, (row as HeroLevelUpRow).cost_exp],
} as const;

export const SACRIFICE = {
  level: "sacrifice_lv",
  granted: "sacrificeAttrs",
  cap: 9,
  loop: 3,
  advert: 8,
  row: (lv: number) => mustRow("base_hero_sacrifice_up", lv),
  price: (row: HeroLevelUpRow | HeroSacrificeUpRow): RewardPair => [ESSENCE, (row as HeroSacrificeUpRow).cost],
} as const;

type Kind = typeof LEVEL | typeof SACRIFICE;

const PLAIN = 1;
const LARGER = 2;
/** How the larger gain of a row is had; by sharing it is free. */
const NOT_AT_ALL = 1;
const BY_ADVERT = 2;

/** The step to the next level. The loop counts by the level to reach, a row of its own by the level to leave. */
function stepRow(kind: Kind, lv: number) {
  const target = lv + 1;
  const looped = loopedId(kind.loop, target);
  return kind.row(looped === target ? lv : looped);
}

function rise(step: Step, kind: Kind, type = 0): number {
  const { player } = step;
  demand(type === PLAIN || type === LARGER);
  demand(player[kind.level] < constant(kind.cap));
  const row = stepRow(kind, player[kind.level]);
  demand(type === PLAIN || row.type !== NOT_AT_ALL);
  pay(step, [kind.price(row)]);
  if (type === LARGER && row.type === BY_ADVERT) useAdvert(step, kind.advert);
  player[kind.granted] = plus(player[kind.granted], type === LARGER ? row.more_attr_list : row.attr_list);
  return ++player[kind.level];
}

const plus = (granted: Amounts, gain: AttributeList): Amounts => Object.fromEntries(sumOf([pairsOf(granted), gain]));

/** Puts a level where plain steps would have led. */
export function setLevel(player: Player, kind: Kind, lv: number): void {
  const rows = Array.from({ length: lv - 1 }, (_, step) => stepRow(kind, step + 1).attr_list);
  player[kind.level] = lv;
  player[kind.granted] = Object.fromEntries(sumOf(rows));
}

const isAffordable = (player: Player, kind: Kind): boolean =>
  player[kind.level] < constant(kind.cap) && canPay(player, [kind.price(stepRow(kind, player[kind.level]))]);

/** The hero's level, paid with experience, and his sacrifice level, paid with essence. */
export const growth: Feature = {
  requests: {
    player_lv_up: (step, { type }) => ({ lv: rise(step, LEVEL, type) }),
    player_sacrifice_up: (step, { type }) => ({ sacrifice_lv: rise(step, SACRIFICE, type) }),
  },
  redPoints: (player): RedPoint[] => [
    ...(isAffordable(player, LEVEL) ? [[4] as const] : []),
    ...(isAffordable(player, SACRIFICE) ? [[5] as const] : []),
  ],
};
