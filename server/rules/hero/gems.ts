/*
 * Moves gems between the bag and the sockets, merges them, and derives the attributes and skills
 * they give. The bag maps a gem's id to its count and the sockets map a socket's id to a gem, so a
 * gem is in one or the other. Taking off, inlaying and merging go through three small helpers that
 * keep this balance, while the requests do the checks beforehand. Set effects are not stored but
 * worked out from the sockets when asked for.
 */
import type { GemInlayEffectRow, GemInlayPosRow } from "#data/rows";
import type { t_gem, t_gem_inlay } from "#protocol";
import { FuncOpenId, RedPointId } from "../../ids";
import { type Amounts, changed, type Player } from "../../state";
import { mustRow, rowOf, rowsOf } from "../../tables";
import { useAdvert } from "../economy/adverts";
import { type Feature, projection, type RedPoint, whole, withParent } from "../Feature";
import { Code, demand } from "../Refusal";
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
  // Sum of gem levels per part: levels 12 and 1 in one part count as 13.
  const levels = new Map<number, number>();
  for (const [socket, gem] of pairsOf(inlaid)) {
    const part = mustRow("base_gem_inlay_pos", socket).pos_type;
    levels.set(part, (levels.get(part) ?? 0) + mustRow("base_gem", gem).lv);
  }
  // Takes the highest effect reached, not the sum of those below it, which needs the rows of a
  // part in rising order of total_lv. A part that reaches none yields an empty list, which flatMap
  // drops.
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

const DONE = { ret: 1 };

const socketsOf = (part: number | undefined): GemInlayPosRow[] =>
  rowsOf("base_gem_inlay_pos").filter(({ pos_type }) => pos_type === part);

/**
 * An unknown or absent place is refused here, so callers get an existing socket, though it may
 * still be locked.
 */
function socketAt({ pos_type, index }: { pos_type?: number; index?: number }): GemInlayPosRow {
  const socket = socketsOf(pos_type).find((row) => row.index === index);
  demand(socket);
  return socket;
}

/** Back into the bag; an empty socket stays as it is. */
function takeOff(player: Player, socket: GemInlayPosRow): void {
  const { [socket.id]: gem, ...others } = player.inlaid;
  if (!gem) return;
  player.inlaid = others;
  player.gems = changed(player.gems, gem, 1);
}

/**
 * The caller must have checked that the bag holds the gem. The old gem goes back first, as the
 * last line overwrites its place and would lose it. Replacing a gem by its equal comes out even.
 */
function inlay(player: Player, socket: GemInlayPosRow, gem: number): void {
  takeOff(player, socket);
  player.gems = changed(player.gems, gem, -1);
  player.inlaid = { ...player.inlaid, [socket.id]: gem };
}

/** The better gem first: by level, then by id. */
const compareGems = (a: number, b: number): number => mustRow("base_gem", b).lv - mustRow("base_gem", a).lv || b - a;

/** The levels of one kind have consecutive ids. */
const nextLevelOf = (gem: number): number | undefined => rowOf("base_gem", gem + 1)?.id;

/**
 * Four merges take 12 gems and add 4 of the next level. The caller makes sure that there are
 * enough.
 */
function merge(player: Player, gem: number, into: number, times: number): void {
  player.gems = changed(changed(player.gems, gem, -MERGED * times), into, times);
}

function socketPoints(player: Player): RedPoint[] {
  // An empty bag has nothing to offer the sockets. This works because used-up gems leave the map.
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

    inlay_gem({ player }, { base_id = 0, ...place }) {
      const socket = socketAt(place);
      demand(isOpen(player, socket));
      // A gem that is not held reads as undefined, which is not above 0, so it is refused as well.
      demand(player.gems[base_id] > 0, Code.ItemsShort);
      inlay(player, socket, base_id);
      return DONE;
    },

    take_off_gem({ player }, place) {
      takeOff(player, socketAt(place));
      return DONE;
    },

    one_click_inlay_gem({ player }, { pos_type }) {
      const sockets = socketsOf(pos_type).filter((socket) => isOpen(player, socket));
      demand(sockets.length > 0);
      for (const socket of sockets) {
        // Looked up anew for each socket, because the last inlay took a gem out and may have put a
        // weaker one back. It is undefined once the bag is empty.
        const [best] = Object.keys(player.gems).map(Number).sort(compareGems);
        const held = player.inlaid[socket.id];
        // An equal gem does not replace the one held; the new gem must come strictly first in the
        // order.
        if (best && (!held || compareGems(best, held) < 0)) inlay(player, socket, best);
      }
      return DONE;
    },

    one_click_take_off_gem({ player }, { pos_type }) {
      // Locked sockets need no check, since taking from an empty one does nothing.
      for (const socket of socketsOf(pos_type)) takeOff(player, socket);
      return DONE;
    },

    /** No stage is asked for: the client can't show a refusal, and the advert has been watched. */
    ad_unlock_gem_inlay_pos(tx, place) {
      const { player } = tx;
      const socket = socketAt(place);
      demand(socket.unlock_type !== BY_STAGE);
      // A repeated request must not count as another advert: the total pays rewards.
      if (isOpen(player, socket)) return DONE;
      // The socket is recorded by its id, which is what makes the test above recognise a repeated
      // request.
      player.adSockets = [...player.adSockets, socket.id];
      useAdvert(tx);
      return DONE;
    },

    compose_gem({ player }, { base_id = 0 }) {
      // Too few gems are reported before a missing next level, so two gems of the top level count
      // as a shortage.
      demand(player.gems[base_id] >= MERGED, Code.ItemsShort);
      const made = nextLevelOf(base_id);
      demand(made);
      merge(player, base_id, made, 1);
      return { ...DONE, list: [gemRecord([made, 1])] };
    },

    /** Lowest level first, so that new gems merge on. The reply lists the new gems that are left at the end. */
    one_click_compose_gem({ player }) {
      let made: Amounts = {};
      // Needs the rows in rising order of level within a kind: a product is then met later in the
      // same pass and can merge again.
      for (const { id } of rowsOf("base_gem")) {
        const into = nextLevelOf(id);
        const times = Math.floor((player.gems[id] ?? 0) / MERGED);
        if (!into || times === 0) continue;
        merge(player, id, into, times);
        // Gems made in this request count as used before older ones. With 2 held and 1 just made,
        // the merge uses that 1, so it drops out of the reply. With 4 made and 3 merged, 1 remains
        // listed.
        const used = Math.min(made[id] ?? 0, MERGED * times);
        made = changed(changed(made, id, -used), into, times);
      }
      const list = gemList(made);
      // The last merge leaves its product in the list, so an empty list means that nothing could
      // be merged.
      demand(list.length > 0, Code.ItemsShort);
      return { ...DONE, list };
    },
  },
  projections: {
    gem_update: projection(
      "gem_info",
      (player) => player.gems,
      (before, now) => {
        const fresh = newAmounts(before, now);
        // A gem counts as deleted when its key is gone, not when its count is 0.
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
    // Three gems of the top level light no point, as they have nothing to merge into.
    const mergeable = pairsOf(player.gems).some(([gem, num]) => num >= MERGED && nextLevelOf(gem));
    return withParent(RedPointId.Gem, [
      ...(mergeable ? ([[RedPointId.GemMerge], [RedPointId.GemMergeAll]] as const) : []),
      ...socketPoints(player),
    ]);
  },
};
