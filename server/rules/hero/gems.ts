import type { GemInlayEffectRow, GemInlayPosRow } from "#data/rows";
import type { t_gem, t_gem_inlay } from "#protocol";
import { FuncOpenId, RedPointId } from "../../ids";
import type { Amounts, Player } from "../../state";
import { mustRow, rowOf, rowsOf } from "../../tables";
import { type Feature, projection, type RedPoint, whole, withParent } from "../Feature";
import { newAmounts, pairsOf } from "../records";
import type { AttributeList } from "./power";

const BY_STAGE = 1;
/** So many gems of one kind and level merge into the next. */
const MERGED = 3;

const isOpen = ({ stage, adSockets }: Player, socket: GemInlayPosRow): boolean =>
  socket.unlock_type === BY_STAGE ? stage > socket.stage_limit : adSockets.includes(socket.id);

const socketList = (player: Player): t_gem_inlay[] =>
  rowsOf("base_gem_inlay_pos").map((socket) => ({
    pos_type: socket.pos_type,
    index: socket.index,
    base_id: player.inlaid[socket.id] ?? 0,
    unlock: isOpen(player, socket) ? 1 : 0,
  }));

/** The set effect that the gems of each part reach together. */
function setEffects({ inlaid }: Player): GemInlayEffectRow[] {
  const levels = new Map<number, number>();
  for (const [socket, gem] of pairsOf(inlaid)) {
    const part = mustRow("base_gem_inlay_pos", socket).pos_type;
    levels.set(part, (levels.get(part) ?? 0) + mustRow("base_gem", gem).lv);
  }
  return [...levels].flatMap(
    ([part, level]) =>
      rowsOf("base_gem_inlay_effect").findLast((row) => row.pos_type === part && row.total_lv[0] <= level) ?? [],
  );
}

export const gemAttributes = (player: Player): AttributeList[] => [
  ...Object.values(player.inlaid).map((gem) => mustRow("base_gem", gem).attr_list),
  ...setEffects(player).map((effect) => effect.attr_list),
];

export const gemSkills = (player: Player): number[] => setEffects(player).flatMap((effect) => effect.skill_list ?? []);

const gemRecord = ([base_id, num]: readonly [number, number]): t_gem => ({ base_id, num });
const gemList = (gems: Amounts): t_gem[] => pairsOf(gems).map(gemRecord);

function socketPoints(player: Player): RedPoint[] {
  if (Object.keys(player.gems).length === 0) return [];
  const empty = rowsOf("base_gem_inlay_pos").filter((socket) => isOpen(player, socket) && !player.inlaid[socket.id]);
  const parts = new Set(empty.map((socket) => socket.pos_type));
  return withParent(RedPointId.GemInlay, [
    ...empty.map((socket): RedPoint => [RedPointId.GemSocket, socket.pos_type, socket.index]),
    ...Array.from(parts, (part): RedPoint => [RedPointId.GemPart, part]),
  ]);
}

/** Gems in the bag and in the sockets of the equipment's parts. */
export const gems: Feature = {
  unlock: FuncOpenId.Gem,
  requests: {
    gem_info: ({ player }) => ({ list: gemList(player.gems), inlay_list: socketList(player) }),
  },
  projections: {
    gem_update: projection(
      "gem_info",
      (player) => player.gems,
      (before, now) => {
        const fresh = newAmounts(before, now);
        const del_ids = pairsOf(before).flatMap(([gem]) => (gem in now ? [] : gem));
        return [
          {
            add_list: fresh.filter(([gem]) => !(gem in before)).map(gemRecord),
            update_list: fresh.filter(([gem]) => gem in before).map(gemRecord),
            del_ids,
          },
        ];
      },
    ),
    gem_inlay_list_update: whole("gem_info", (player) => ({ inlay_list: socketList(player) })),
  },
  redPoints(player) {
    const mergeable = pairsOf(player.gems).some(([gem, num]) => num >= MERGED && rowOf("base_gem", gem + 1));
    return withParent(RedPointId.Gem, [
      ...(mergeable ? ([[RedPointId.GemMerge], [RedPointId.GemMergeAll]] as const) : []),
      ...socketPoints(player),
    ]);
  },
};
