import type { WingRow } from "#data/rows";
import { FuncOpenId, RedPointId } from "../../ids";
import type { Player } from "../../state";
import { rowOf, rowsOf } from "../../tables";
import { canPay } from "../economy/wallet";
import { type Feature, projection, type RedPoint, withParent } from "../Feature";
import { newAmounts, pairsOf } from "../records";
import { unlockAppearance } from "./appearances";
import type { AttributeList } from "./power";

const TYPES = [1, 2];

const wingAt = (type: number, lv: number): WingRow =>
  rowsOf("base_wing").find((row) => row.type === type && row.lv === lv)!;

/** The first level of a pair, with its appearance; false when the player has that pair already. */
export function unlockWing(player: Player, type: number): boolean {
  if (player.wings[type]) return false;
  player.wings = { ...player.wings, [type]: 1 };
  const { appearance_id } = wingAt(type, 1);
  if (appearance_id) unlockAppearance(player, appearance_id);
  return true;
}

export const wingAttributes = ({ wings }: Player): AttributeList[] =>
  pairsOf(wings).map(([type, lv]) => wingAt(type, lv).attr_list);

const wingRecord = ([type, lv]: readonly [number, number]) => ({ type, lv });

/** The angel's and the devil's pair of wings. */
export const wings: Feature = {
  unlock: FuncOpenId.Wing,
  requests: {
    wing_info: ({ player }) => ({ list: pairsOf(player.wings).map(wingRecord) }),
  },
  projections: {
    wing_update: projection(
      "wing_info",
      (player) => player.wings,
      (before, now) => [{ update_list: newAmounts(before, now).map(wingRecord) }],
    ),
  },
  redPoints(player) {
    const ready = TYPES.filter((type) => {
      const next = rowOf("base_wing", wingAt(type, player.wings[type] ?? 0).next_id);
      return next && canPay(player, next.deduct_reward);
    });
    return withParent(
      RedPointId.Wing,
      ready.map((type): RedPoint => [RedPointId.WingType, type]),
    );
  },
};
