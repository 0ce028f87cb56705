import { board } from "#art/card";
import { picture } from "#art/drawing";
import { textPath, textWidth } from "#art/lettering";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

const centred = (font: "count" | "text", text: string, y: number, size: number) =>
  textPath(font, text, 46 - textWidth(font, text, size) / 2, y, size);

/** Stands for the official mark of the age rating. */
const age: Recipe = () => ({
  ageTip: picture(
    92,
    76,
    `<path fill="${INK}" d="${board(92, 76, 0, 14)}"/><path fill="#64788C" d="${board(92, 76, 2, 14)}"/>
    <path fill="#2F4558" d="${board(92, 76, 4, 14)}"/><path fill="#213142" d="M4,42 H88 V62 L78,72 H14 L4,62 Z"/>
    <path fill="#FFE0A0" d="${centred("count", "16+", 37, 36)}"/><path fill="#FFFFFF" d="${centred("text", "适龄提示", 62, 19)}"/>`,
  ),
});

export default age;
