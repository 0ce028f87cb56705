import type { TalentRow } from "#data/rows";
import { FuncOpenId, RedPointId, ResourceId } from "../../ids";
import type { Player } from "../../state";
import { mustRow, rowsOf } from "../../tables";
import { amountOf } from "../economy/wallet";
import { type Feature, projection, whole } from "../Feature";
import { newAmounts, pairsOf } from "../records";
import type { AttributeList } from "./power";

const BY_POINTS = 1;

export const talentAttributes = ({ talents }: Player): AttributeList[] =>
  pairsOf(talents).map(([id, lv]) =>
    (mustRow("base_talent", id).attr_list ?? []).map(([attr, value]) => [attr, value * lv] as const),
  );

/** Whether the way to a talent is open; only some can be raised again and again. */
const canRaise = ({ talents }: Player, { id, pre_id, reset }: TalentRow): boolean =>
  (!talents[id] || reset === 1) && (pre_id.length === 0 || pre_id.some((before) => talents[before]));

/** The tree of talents, and the skills from it that the hero carries. */
export const talents: Feature = {
  unlock: FuncOpenId.Talent,
  requests: {
    talent_info: ({ player }) => ({ list: pairsOf(player.talents).map(([base_id, lv]) => ({ base_id, lv })) }),
    talent_skill_info: ({ player }) => ({ skill_list: [...player.skills] }),
  },
  projections: {
    talent_update: projection(
      "talent_info",
      (player) => player.talents,
      (before, now) => newAmounts(before, now).map(([base_id, lv]) => ({ base_id, lv })),
    ),
    equip_talent_replace_skill: whole("talent_skill_info", ({ skills }) => ({ skill_list: [...skills] })),
  },
  redPoints(player) {
    const points = amountOf(player, ResourceId.TalentPoint);
    const affordable = rowsOf("base_talent").some(
      (row) => row.type === BY_POINTS && row.cost <= points && canRaise(player, row),
    );
    return affordable ? [[RedPointId.Talent]] : [];
  },
};
