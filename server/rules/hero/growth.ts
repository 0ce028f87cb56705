import type { AttributePair, RewardPair } from "#data/rows";
import { ConstId, RedPointId, ResourceId, SysAdTimesId } from "../../ids";
import type { Amounts, Player } from "../../state";
import { constant, loopedId, mustRow } from "../../tables";
import { countDeed, Deed } from "../activities/deeds";
import { useAdvert } from "../economy/adverts";
import { canPay, pay } from "../economy/wallet";
import type { Feature, RedPoint, Transaction } from "../Feature";
import { demand } from "../Refusal";
import { pairsOf } from "../records";
import { type AttributeList, sumOf } from "./power";

/** The way to the next level: its price, and the gains to choose from. */
interface Rise {
  readonly price: RewardPair;
  /** How the larger gain is had. */
  readonly type: number;
  readonly attr_list: AttributePair[];
  readonly more_attr_list: AttributePair[];
}

/** One of the two levels, which grow by one rule: its fields, limits and advert counter. */
interface Kind {
  readonly level: "lv" | "sacrifice_lv";
  readonly granted: "lvAttrs" | "sacrificeAttrs";
  /** Rows of `base_const`, `base_numeric_loop` and `base_sys_ad_times`. */
  readonly cap: number;
  readonly loop: number;
  readonly advert: number;
  readonly deed: Deed;
  rise(row: number): Rise;
}

export const LEVEL: Kind = {
  level: "lv",
  granted: "lvAttrs",
  cap: ConstId.MaxLevel,
  loop: 2,
  advert: SysAdTimesId.PlayerLvUpMoreAttr,
  deed: Deed.LevelGained,
  rise(row) {
    const { cost_exp, ...rise } = mustRow("base_hero_lv_up", row);
    return { ...rise, price: [ResourceId.Experience, cost_exp] };
  },
};

export const SACRIFICE: Kind = {
  level: "sacrifice_lv",
  granted: "sacrificeAttrs",
  cap: ConstId.MaxSacrificeLevel,
  loop: 3,
  advert: SysAdTimesId.PlayerSacrificeMoreAttr,
  deed: Deed.Sacrificed,
  rise(row) {
    const { cost, ...rise } = mustRow("base_hero_sacrifice_up", row);
    return { ...rise, price: [ResourceId.Essence, cost] };
  },
};

const PLAIN = 1;
const LARGER = 2;
/** A row's `type`: how it offers the larger gain. Any other type offers it for sharing, which is free. */
const NOT_OFFERED = 1;
const BY_ADVERT = 2;

/** The loop counts by the level to reach, a row of its own by the level to leave. */
function riseFrom(lv: number, kind: Kind): Rise {
  const target = lv + 1;
  const looped = loopedId(kind.loop, target);
  return kind.rise(looped === target ? lv : looped);
}

function climb(tx: Transaction, kind: Kind, gain = 0): number {
  const { player } = tx;
  const lv = player[kind.level];
  demand((gain === PLAIN || gain === LARGER) && lv < constant(kind.cap));
  const { price, type, attr_list, more_attr_list } = riseFrom(lv, kind);
  demand(gain === PLAIN || type !== NOT_OFFERED);
  pay(tx, [price]);
  if (gain === LARGER && type === BY_ADVERT) useAdvert(tx, kind.advert);
  player[kind.granted] = plus(player[kind.granted], gain === LARGER ? more_attr_list : attr_list);
  player[kind.level] = lv + 1;
  countDeed(player, kind.deed);
  return lv + 1;
}

const plus = (granted: Amounts, gain: AttributeList): Amounts => Object.fromEntries(sumOf([pairsOf(granted), gain]));

/** Puts a level where plain steps would have led. */
export function setLevel(player: Player, kind: Kind, lv: number): void {
  const gains = Array.from({ length: lv - 1 }, (_, before) => riseFrom(before + 1, kind).attr_list);
  player[kind.level] = lv;
  player[kind.granted] = Object.fromEntries(sumOf(gains));
}

export const isAffordable = (player: Player, kind: Kind): boolean =>
  player[kind.level] < constant(kind.cap) && canPay(player, [riseFrom(player[kind.level], kind).price]);

/** The hero's level, paid with experience, and the sacrifice level, paid with essence. */
export const growth: Feature = {
  requests: {
    player_lv_up: (tx, { type }) => ({ lv: climb(tx, LEVEL, type) }),
    player_sacrifice_up: (tx, { type }) => ({ sacrifice_lv: climb(tx, SACRIFICE, type) }),
  },
  redPoints: (player): RedPoint[] => [
    ...(isAffordable(player, LEVEL) ? [[RedPointId.LevelUp] as const] : []),
    ...(isAffordable(player, SACRIFICE) ? [[RedPointId.Sacrifice] as const] : []),
  ],
};
