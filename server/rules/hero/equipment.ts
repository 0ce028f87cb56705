/*
 * Creates equipment, rates it, and lets the player wear it or break it down into essence. A new
 * piece gets its attributes and affixes from its kind, quality and level, then enters the bag or
 * is decomposed at once. Worn pieces stay in player.equips, and player.worn maps a position to a
 * piece's id. Power drives the comparison of spare and worn pieces, on which both the red point
 * and the one-click decomposing rest.
 */
import type { AttributePair, EquipRow, RewardPair } from "#data/rows";
import { longToNumber, numberToLong, type t_equip, type t_player_equip } from "#protocol";
import { STAGE_GROWTH } from "../../config";
import { ConstId, RATIO_SCALE, RedPointId, WearAction } from "../../ids";
import type { Random } from "../../random";
import type { Affix, Amounts, Equip, Player, Prize } from "../../state";
import { constant, mustRow, rowOf, rowsOf } from "../../tables";
import { put } from "../economy/wallet";
import { type Feature, idOf, listChanges, projection, type Transaction, whole } from "../Feature";
import { demand } from "../Refusal";
import { affixRecords, attrRecords, pairsOf, rewardRecord, wornOf } from "../records";
import { unlockAppearance } from "./appearances";
import { type AttributeList, powerOf, sumOf } from "./power";

const MOST_AFFIXES = 4;
const MOST_POWER = 2 ** 31 - 1;

/** The kind that a stage drops for a position. */
export function kindFor(position: number, stage: number): EquipRow {
  // Relies on the rows of a position being in rising order of stage, so that the last match is the
  // newest kind. There must be a row at or below the stage, as the result is taken to exist.
  return rowsOf("base_equip").findLast((row) => row.position === position && row.stage_id <= stage)!;
}

interface EquipSpec {
  readonly row: EquipRow;
  readonly quality: number;
  readonly lv?: number;
}

/** Makes a piece and puts it into the bag, or decomposes it when the bag is full. Returns what the player got. */
export function addEquip(tx: Transaction, { row, quality, lv }: EquipSpec): Prize[] {
  const { player, random } = tx;
  const piece = makeEquip(player, random, { row, quality, lv });
  // Comes before the bag check, so the look is unlocked even if the piece is broken down.
  if (row.appearance_id) unlockAppearance(player, row.appearance_id);
  // Worn pieces take no room: 52 pieces with 2 worn fill a bag of 50.
  if (player.equips.length - Object.keys(player.worn).length >= constant(ConstId.EquipBagSize)) {
    const essence = breakReward(piece);
    for (const [id, amount] of essence) put(player, id, amount);
    return essence;
  }
  player.equips = [...player.equips, piece];
  return [[piece.base_id, 1, piece.quality, piece.lv]];
}

/** A kind keeps up with the stages until the next kind takes over, so that better pieces come steadily. */
function growthOf({ id, stage_id }: EquipRow, stage: number): number {
  // The next id stands for the next kind. Without such a row the growth stays at 1.
  const lastStage = rowOf("base_equip", id + 1)?.stage_id ?? stage_id;
  // For a kind from stage 10 whose successor starts at 20, stage 15 gives an exponent of 5 and
  // stage 25 gives 10. The lower bound of 0 matters when the next id has an earlier stage, which
  // would otherwise shrink the piece.
  return STAGE_GROWTH ** Math.max(0, Math.min(stage, lastStage) - stage_id);
}

function makeEquip(player: Player, random: Random, { row, quality, lv }: EquipSpec): Equip {
  const [least, most] = constant<[number, number]>(ConstId.EquipLevelsPerStage);
  // A level that is passed in wins; otherwise stage 10 and a roll of 3 give level 30.
  const level = lv ?? player.stage * random.between(least, most);
  const [id, perLevel] = constant<Record<number, AttributePair>>(ConstId.EquipGrowthByPosition)[row.position];
  const rate = mustRow("base_equip_quality", quality).attr_rate / RATIO_SCALE;
  const growth = growthOf(row, player.stage);
  // Stage growth applies to the position's own attribute alone; the others keep their row value.
  const grown = row.attr_list.map(([attr, value]): AttributePair => [attr, attr === id ? value * growth : value]);
  // The level's share is added after growth, and quality scales the total. A value of 100 with
  // growth 1.5, 2 per level, level 30 and a rate of 1.2 gives (150 + 60) * 1.2 = 252. Rounding
  // waits until the end so that errors don't add up.
  const attrs = sumOf([grown, [[id, perLevel * level]]]);
  return {
    id: player.nextId++,
    base_id: row.id,
    lv: level,
    quality,
    stage: player.stage,
    attrs: Array.from(attrs, ([attr, value]) => [attr, Math.round(value * rate)]),
    affixes: rollAffixes(random, quality, MOST_AFFIXES).map(({ attr_id, ...affix }) => ({ ...affix, id: attr_id })),
  };
}

/** One for each quality above the first, no kind twice. */
export function rollAffixes(random: Random, quality: number, most: number): (Affix & { attr_id: number })[] {
  const kinds = rowsOf("base_rune_rare_entry").filter(({ retired }) => !retired);
  // With a limit of 4, quality 1 asks for no affix, quality 4 for 3, and quality 7 for 4.
  return random.draw(kinds, Math.min(quality - 1, most)).map(({ id, attr_id, range }) => {
    const own = random.between(1, quality);
    // The affix's own quality multiplies the roll: 20 at quality 3 gives 60.
    return { id, attr_id, val: random.between(...range) * own, quality: own };
  });
}

/** The essence in a piece, which grows with the stages as long as these have rows of their own. */
function breakReward({ quality, stage }: Equip): RewardPair[] {
  // Uses the stage at which the piece was made, not the player's present one. Stage 1 has exponent
  // 0 and pays the plain amount.
  const growth = STAGE_GROWTH ** (Math.min(stage, rowsOf("base_class").length) - 1);
  return mustRow("base_equip_quality", quality).break_reward.map(([id, amount]) => [id, Math.round(amount * growth)]);
}

const attributesOf = ({ attrs, affixes }: Equip): AttributeList => [
  ...attrs,
  ...affixes.map(({ id, val }) => [id, val] as const),
];

/**
 * Power is remembered per piece object, so a piece must be replaced by a copy and not altered in
 * place, or its old power would stay. Weak keys let dropped pieces be collected.
 */
const powers = new WeakMap<Equip, number>();

export function equipPower(piece: Equip): number {
  let power = powers.get(piece);
  if (power === undefined) {
    // Attributes and affixes can share an id, so they are summed first. The cap is the largest
    // signed 32-bit number.
    power = Math.min(powerOf(sumOf([attributesOf(piece)])), MOST_POWER);
    powers.set(piece, power);
  }
  return power;
}

export const equipAttributes = ({ equips, worn }: Player): AttributeList[] => wornOf(equips, worn).map(attributesOf);

const positionOf = ({ base_id }: Equip): number => mustRow("base_equip", base_id).position;

/** The spare pieces that are stronger than the one worn in their position. */
function upgradesOf({ equips, worn }: Player): Equip[] {
  // Keyed by position, unlike the cache of the same name outside. An empty position counts as 0,
  // so a spare piece with power above 0 is an upgrade there.
  const powers = new Map(wornOf(equips, worn).map((piece) => [positionOf(piece), equipPower(piece)]));
  return equips.filter((piece) => equipPower(piece) > (powers.get(positionOf(piece)) ?? 0));
}

/** How many empty positions a spare piece would fit. */
export const emptyPositionsToFill = ({ equips, worn }: Player): number =>
  new Set(equips.map(positionOf).filter((position) => !worn[position])).size;

const equipRecord = (piece: Equip): t_equip => ({
  id: numberToLong(piece.id),
  base_id: piece.base_id,
  lv: piece.lv,
  base_attr_list: attrRecords(piece.attrs),
  fight: equipPower(piece),
  quality: piece.quality,
  rand_attr_list: affixRecords(piece.affixes),
});

export const wornRecords = (worn: Amounts): t_player_equip[] =>
  pairsOf(worn).map(([pos, id]) => ({ pos, id: numberToLong(id) }));

/** Weapons, armour and rings: the pieces in the bag and on the hero. */
export const equipment: Feature = {
  requests: {
    equip_info: ({ player }) => ({ list: player.equips.map(equipRecord) }),

    wear_or_take_off_equip({ player }, { id, action_type }) {
      const piece = player.equips.find((held) => held.id === longToNumber(id));
      demand(piece && (action_type === WearAction.Wear || action_type === WearAction.TakeOff));
      const position = positionOf(piece);
      // Splits off this position, so that wearing overwrites it and taking off drops its key,
      // which the bag count relies on.
      const { [position]: wornId, ...others } = player.worn;
      if (action_type === WearAction.Wear) player.worn = { ...others, [position]: piece.id };
      else if (wornId === piece.id) player.worn = others;
      // Taking off a piece that is not worn changes nothing and still gets this reply.
      return { ret: 1 };
    },

    one_click_decompose_equip({ player }) {
      // Upgrades are spared along with the worn pieces, including several for the same position.
      const spared = new Set([...wornOf(player.equips, player.worn), ...upgradesOf(player)]);
      // Must be reckoned before the next line drops these pieces from the bag.
      const essence = sumOf(player.equips.filter((piece) => !spared.has(piece)).map(breakReward));
      player.equips = player.equips.filter((piece) => spared.has(piece));
      for (const [id, amount] of essence) put(player, id, amount);
      return { reward_list: [...essence].map(rewardRecord) };
    },
  },
  projections: {
    equip_update: projection(
      "equip_info",
      (player) => player.equips,
      (before, now) =>
        listChanges(before, now, idOf, equipRecord).map(({ lists, gone }) => ({ ...lists, del_ids: gone })),
    ),
    equip_list_update: whole("player_info", ({ worn }) => ({ equip_list: wornRecords(worn) })),
  },
  redPoints: (player) => (upgradesOf(player).length > 0 ? [[RedPointId.Bag]] : []),
};
