/*
 * Raises talents for points or for adverts, gives back the points of resettable ones, and keeps
 * the list of skills that the hero carries. Both ways of raising check the row first and then
 * share one step, which adds a level and tries to carry the talent's skill. Learned talents and
 * carried skills are separate state: a skill can be learned without being carried, and is then
 * loaded by request. Stat bonuses are worked out from the talent levels on demand.
 */
import type { SkillRow, TalentRow } from "#data/rows";
import {
  FuncOpenId,
  LoadoutAction,
  MAX_ACTIVE_SKILLS,
  MAX_PASSIVE_SKILLS,
  RedPointId,
  ResourceId,
  SysAdTimesId,
  TalentType,
} from "../../ids";
import { changed, type Player } from "../../state";
import { mustRow, rowOf, rowsOf } from "../../tables";
import { useAdvert } from "../economy/adverts";
import { amountOf, pay, put } from "../economy/wallet";
import { type Feature, projection, whole } from "../Feature";
import { demand } from "../Refusal";
import { newAmounts, pairsOf } from "../records";
import type { AttributeList } from "./power";

/**
 * A talent has one row whatever its level, so its values are multiplied: a value of 5 at level 3
 * counts as 15.
 */
export const talentAttributes = ({ talents }: Player): AttributeList[] =>
  pairsOf(talents).map(([id, lv]) =>
    (mustRow("base_talent", id).attr_list ?? []).map(([attr, value]) => [attr, value * lv] as const),
  );

/** Whether the way to a talent is open; only some can be raised again and again. */
export const canRaise = ({ talents }: Player, { id, pre_id, reset }: TalentRow): boolean =>
  (!talents[id] || reset === 1) && (pre_id.length === 0 || pre_id.some((before) => talents[before]));

/** The talent, if the player may raise it in this way. */
function raisable(player: Player, id: number, type: TalentType): TalentRow {
  // An unknown id, a talent of the other type and a closed way all end in the same refusal. The
  // check also narrows the row to a defined one for the callers.
  const row = rowOf("base_talent", id);
  demand(row?.type === type && canRaise(player, row));
  return row;
}

/**
 * Checks and charges nothing itself, so callers must have passed `raisable`. With no free place
 * the skill is still learned, and the result of `carry` is ignored.
 */
function raise(player: Player, { id, skill_id }: TalentRow): void {
  player.talents = changed(player.talents, id, 1);
  if (skill_id === 0) return;
  const skill = mustRow("base_skill", skill_id);
  // A group that is not carried counts as level 0. A lower level never pushes out a higher one
  // here, though a loadout request may do that.
  if (skill.lv > (carriedOfGroup(player, skill)?.lv ?? 0)) carry(player, skill);
}

const carried = ({ skills }: Player): SkillRow[] => skills.map((id) => mustRow("base_skill", id));

/**
 * In a skill row `id` names one level, while `skill_id` names the group that all its levels share.
 */
const carriedOfGroup = (player: Player, { skill_id }: SkillRow) =>
  carried(player).find((skill) => skill.skill_id === skill_id);

/** Takes the place of another level of its group, else a free one; false when there is none. */
function carry(player: Player, skill: SkillRow): boolean {
  const replaced = carriedOfGroup(player, skill);
  if (replaced) {
    // Swapped in place: the order of the list stays, and no free place is needed even when all are
    // taken.
    player.skills = player.skills.map((id) => (id === replaced.id ? skill.id : id));
    return true;
  }
  const places = skill.is_active_skill === 1 ? MAX_ACTIVE_SKILLS : MAX_PASSIVE_SKILLS;
  // Active and passive skills have separate limits, so only held skills of the same kind are
  // counted.
  if (carried(player).filter((held) => held.is_active_skill === skill.is_active_skill).length >= places) return false;
  player.skills = [...player.skills, skill.id];
  return true;
}

const talentList = ({ talents }: Player) => ({ list: pairsOf(talents).map(([base_id, lv]) => ({ base_id, lv })) });
const skillList = ({ skills }: Player) => ({ skill_list: [...skills] });

/** The tree of talents, and the skills from it that the hero carries. */
export const talents: Feature = {
  unlock: FuncOpenId.Talent,
  requests: {
    talent_info: ({ player }) => talentList(player),
    talent_skill_info: ({ player }) => skillList(player),

    talent_add_point(tx, { base_id = 0 }) {
      const row = raisable(tx.player, base_id, TalentType.Points);
      pay(tx, [[ResourceId.TalentPoint, row.cost]]);
      raise(tx.player, row);
      return { ret: 1 };
    },

    ad_talent_add_point(tx, { base_id = 0 }) {
      raise(tx.player, raisable(tx.player, base_id, TalentType.Advert));
      useAdvert(tx);
      return { ret: 1 };
    },

    talent_reset(tx) {
      const { player } = tx;
      // Comes first, so that a player without adverts left is refused before any talent changes.
      useAdvert(tx, SysAdTimesId.TalentAdReset);
      for (const [id, lv] of pairsOf(player.talents)) {
        const { reset, cost } = mustRow("base_talent", id);
        if (reset !== 1) continue;
        // Refunds every level: a cost of 2 at level 3 gives back 6. Taking off all levels then
        // removes the talent from the list.
        put(player, ResourceId.TalentPoint, cost * lv);
        player.talents = changed(player.talents, id, -lv);
      }
      return talentList(player);
    },

    equip_talent_skill({ player }, { skill_id = 0, type }) {
      const skill = rowOf("base_skill", skill_id);
      // Only a skill that some learned talent grants can be loaded or unloaded.
      demand(skill && rowsOf("base_talent").some((row) => row.skill_id === skill_id && player.talents[row.id]));
      if (type === LoadoutAction.Unload) {
        // By group: the client names the best level, whichever is carried.
        const unloaded = carriedOfGroup(player, skill);
        // When no level of the group is carried, nothing matches and the list is returned as it
        // was.
        player.skills = player.skills.filter((id) => id !== unloaded?.id);
      } else {
        // `carry` does its work inside the condition, and only for a load. Any other type is
        // refused, as is a skill without a place.
        demand(type === LoadoutAction.Load && carry(player, skill));
      }
      return skillList(player);
    },
  },
  projections: {
    talent_update: projection(
      "talent_info",
      (player) => player.talents,
      (before, now) => newAmounts(before, now).map(([base_id, lv]) => ({ base_id, lv })),
    ),
    equip_talent_replace_skill: whole("talent_skill_info", skillList),
  },
  redPoints(player) {
    const points = amountOf(player, ResourceId.TalentPoint);
    // Uses the same test as the request, so the point lights only for a talent that can really be
    // raised with the points in hand.
    const affordable = rowsOf("base_talent").some(
      (row) => row.type === TalentType.Points && row.cost <= points && canRaise(player, row),
    );
    return affordable ? [[RedPointId.Talent]] : [];
  },
};
