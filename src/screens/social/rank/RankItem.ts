/*
 * Fills one leaderboard row. The rank selects a plate, which gives both the background picture and
 * the colour of the rank number, while the other texts arrive already formatted for the current
 * board.
 */
import { BundleName } from "#data";
import { type Color, type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { Item, loadPicture } from "#framework";
import type { RankRowData } from "./RankUIViewModel";

interface Plate {
  suffix: string;
  color: Color;
}

/**
 * Keyed by rank. Any other rank, including the 0 of an entry without one, falls back to the plain
 * plate.
 */
const PODIUM_PLATES: Readonly<Record<number, Plate>> = {
  1: { suffix: "01", color: { r: 255, g: 234, b: 0, a: 255 } },
  2: { suffix: "02", color: { r: 142, g: 198, b: 222, a: 255 } },
  3: { suffix: "03", color: { r: 231, g: 144, b: 106, a: 255 } },
};
const PLAIN_PLATE: Plate = { suffix: "04", color: { r: 255, g: 255, b: 255, a: 255 } };

/** One player of a leaderboard. */
export class RankItem extends Item<RankRowData> {
  icon!: Sprite;
  value1!: Label;
  value2!: Label;
  value3!: Label;
  value4!: Label;
  selfMark!: GameNode;

  override init({ rank, name, value3, value4, isSelf }: RankRowData): Promise<void> {
    const { suffix, color } = PODIUM_PLATES[rank] ?? PLAIN_PLATE;
    this.value1.text = String(rank);
    this.value1.color = color;
    this.value2.text = name;
    this.value3.text = value3;
    this.value4.text = value4;
    this.selfMark.active = isSelf;
    // Rank 2 loads the picture ending in "di02", rank 4 and below the one ending in "di04". The
    // promise is returned so that the caller can wait for the picture.
    return loadPicture(this.icon, BundleName.UI, `Rank/texture/img_phb_paimin_di${suffix}/spriteFrame`, "keep");
  }
}

registerComponent("RankItem", RankItem, ["icon", "value1", "value2", "value3", "value4", "selfMark"]);
