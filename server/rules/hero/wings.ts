/*
 * Levels up two pairs of wings, each along its own chain of table rows. The player's record holds
 * just a level per type; price, attributes and appearance are read from the row of that level.
 * Buying a level and being given a pair both end in the same step, which stores the level and
 * unlocks the row's appearance, if it has one.
 */
import type { WingRow } from "#data/rows";
import { FuncOpenId, RedPointId } from "../../ids";
import type { Player } from "../../state";
import { rowOf, rowsOf } from "../../tables";
import { canPay, pay } from "../economy/wallet";
import { type Feature, projection, type RedPoint, withParent } from "../Feature";
import { demand } from "../Refusal";
import { newAmounts, pairsOf } from "../records";
import { unlockAppearance } from "./appearances";
import type { AttributeList } from "./power";

const TYPES = [1, 2];

/**
 * The result is asserted to exist, so type and level must be in the table. Level 0 needs a row
 * too, since the chain of a pair not yet owned starts there.
 */
const wingAt = (type: number, lv: number): WingRow =>
  rowsOf("base_wing").find((row) => row.type === type && row.lv === lv)!;

/** Undefined at the highest level. A wing that the player does not own stands at level 0. */
const nextStep = ({ wings }: Player, type: number) => rowOf("base_wing", wingAt(type, wings[type] ?? 0).next_id);

function reach(player: Player, { type, lv, appearance_id }: WingRow): void {
  // A new record replaces the old one instead of being changed in place.
  player.wings = { ...player.wings, [type]: lv };
  if (appearance_id) unlockAppearance(player, appearance_id);
}

/** The first level of a pair, with its appearance; false when the player has that pair already. */
export function unlockWing(player: Player, type: number): boolean {
  if (player.wings[type]) return false;
  // Nothing is paid on this way, unlike in `wing_lv_up`.
  reach(player, wingAt(type, 1));
  return true;
}

/**
 * Each level has its own complete list, so values are not multiplied by the level as those of
 * talents are.
 */
export const wingAttributes = ({ wings }: Player): AttributeList[] =>
  pairsOf(wings).map(([type, lv]) => wingAt(type, lv).attr_list);

const wingRecord = ([type, lv]: readonly [number, number]) => ({ type, lv });

/** The angel's and the devil's pair of wings. */
export const wings: Feature = {
  unlock: FuncOpenId.Wing,
  requests: {
    wing_info: ({ player }) => ({ list: pairsOf(player.wings).map(wingRecord) }),

    wing_lv_up(tx, { type = 0 }) {
      // The type comes from the client and must be checked before the lookup, which relies on an
      // existing row. A wrong type and a wing at its highest level are both refused below.
      const next = TYPES.includes(type) && nextStep(tx.player, type);
      demand(next);
      // The price stands in the row being reached, not in the current one.
      pay(tx, next.deduct_reward);
      reach(tx.player, next);
      return { ret: 1 };
    },
  },
  projections: {
    wing_update: projection(
      "wing_info",
      (player) => player.wings,
      (before, now) => [{ update_list: newAmounts(before, now).map(wingRecord) }],
    ),
  },
  redPoints(player) {
    // Tests the same price that `wing_lv_up` takes; a pair at its highest level has no next row
    // and drops out.
    const ready = TYPES.filter((type) => {
      const next = nextStep(player, type);
      return next && canPay(player, next.deduct_reward);
    });
    return withParent(
      RedPointId.Wing,
      ready.map((type): RedPoint => [RedPointId.WingType, type]),
    );
  },
};
