/*
 * Draws two ribbons, one warm and one cold, and turns two existing kit drawings into arrows to go
 * with them. The keys of the recipe are the names by which a prefab asks for the pictures.
 */
import { document, drawing, picture } from "#art/drawing";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/** A ribbon of light that thins out to both sides. */
function banner([light, base, dark]: [string, string, string]) {
  // Clear at both ends and solid from 20 to 80 % of the width of the shape it fills.
  const fade = (id: string, colour: string) => `<linearGradient id="${id}" x1="0" y1="0" x2="1" y2="0">
    <stop offset="0" stop-color="${colour}" stop-opacity="0"/><stop offset=".2" stop-color="${colour}"/>
    <stop offset=".8" stop-color="${colour}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></linearGradient>`;
  // Dark fills the whole ribbon, then base covers its upper half down to 48, and light draws the
  // thin rims.
  return picture(
    480,
    96,
    `${fade("ink", INK)}${fade("light", light)}${fade("base", base)}${fade("dark", dark)}
    <path fill="url(#ink)" opacity=".85" d="M0,48 L60,4 H420 L480,48 L420,92 H60 Z"/>
    <path fill="url(#dark)" d="M10,48 L62,10 H418 L470,48 L418,86 H62 Z"/>
    <path fill="url(#base)" d="M10,48 L62,10 H418 L470,48 Z"/>
    <path fill="url(#light)" d="M62,8 H418 L422,12 H58 Z M62,84 H418 L414,87 H66 Z"/>`,
  );
}

function arrow(name: string) {
  const { view, body } = drawing(`../resources/kit/${name}`);
  // The size is fixed at 36 by 36, whatever the drawing's own view.
  return { kind: "picture" as const, svg: document(view, body), width: 36, height: 36 };
}

const banners: Recipe = () => ({
  img_tisheng1: banner(["#FFE0A0", "#D2601E", "#8E3214"]),
  img_jiangdi1: banner(["#A9BBCB", "#34506A", "#1E3044"]),
  img_tisheng2: arrow("up"),
  img_jiangdi2: arrow("down"),
});

export default banners;
