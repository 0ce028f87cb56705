/*
 * Paints a gift poster as one SVG card: a glowing ground with rays and flames, a treasure chest on
 * a ledge, prizes around it and two lines of lettering on top. The lettering is turned into path
 * data first, so that the same outline can be stroked and filled several times.
 */
import { card, rays, turned } from "#art/card";
import { CHEST_BODY, CHEST_LID, CHEST_TREASURE } from "#art/chest";
import { place } from "#art/drawing";
import { textPath, textWidth } from "#art/lettering";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

const TITLE = "限时福利";
const SUBTITLE = "从侧边栏进入游戏，即可领取";

function line(text: string, y: number, size: number, spacing: number, font: "title" | "text"): string {
  return textPath(font, text, 280 - textWidth(font, text, size, spacing) / 2, y, size, spacing);
}

/** The gift poster; its lowest 130 units are left to the buttons. */
const poster: Recipe = () => {
  // The "gold" gradient runs from y = 58 to 142 in the card's own units to match this line. Move
  // both together.
  const title = line(TITLE, 132, 84, 8, "title");
  const subtitle = line(SUBTITLE, 190, 26, 1, "text");
  // The lid is squashed to 62 % of its height and raised by 126. It comes first, so that treasure
  // and body cover its lower edge.
  const chest = `<g transform="translate(0 -126) scale(1 .62)">${CHEST_LID}</g>${CHEST_TREASURE}${CHEST_BODY}`;
  return {
    img_xianshifuli: card(
      560,
      760,
      `<linearGradient id="ground" x1="0" y1="0" x2="0" y2="1">
        <stop offset="0" stop-color="#5A1E16"/><stop offset=".55" stop-color="#A9431E"/><stop offset="1" stop-color="#2A1214"/>
      </linearGradient>
      <path fill="url(#ground)" d="M0,0 H560 V760 H0 Z"/>${rays(280, 400, 430, "#FFC46A", 18, 0.3)}
      ${place("scenes/flame", "translate(62 440) scale(1.1)")}${place("scenes/flame", "translate(388 440) scale(1.1)")}
      <path fill="#2A1214" d="M0,568 H560 V760 H0 Z"/><path fill="#D9A441" d="M0,566 H560 V570 H0 Z"/>
      <g transform="translate(280 564) scale(1.5)">${chest}</g>
      ${turned("cut-diamond", "blue", 120, 300, 92, -14)}${turned("present", "red", 446, 296, 96, 12)}
      ${turned("ticket", "ember", 280, 252, 74, -6)}${turned("two-coins", "gold", 92, 540, 92, 0)}${turned("emerald", "violet", 470, 536, 88, 10)}
      <linearGradient id="gold" gradientUnits="userSpaceOnUse" x1="0" y1="58" x2="0" y2="142">
        <stop offset="0" stop-color="#FFF8E4"/><stop offset=".5" stop-color="#FFE9B0"/><stop offset=".51" stop-color="#F0B429"/>
        <stop offset="1" stop-color="#E8842A"/>
      </linearGradient>
      <g stroke-linejoin="round"><path fill="${INK}" stroke="${INK}" stroke-width="16" transform="translate(0 4)" d="${title}"/>
      <path fill="#8C5A22" stroke="#8C5A22" stroke-width="6" d="${title}"/><path fill="url(#gold)" d="${title}"/>
      <path fill="${INK}" stroke="${INK}" stroke-width="6" d="${subtitle}"/><path fill="#FFF6DC" d="${subtitle}"/></g>`,
    ),
  };
};

export default poster;
