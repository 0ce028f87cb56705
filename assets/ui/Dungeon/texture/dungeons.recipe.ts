/*
 * Draws the dungeon art as SVG text: wide cards for the list, a larger picture for the details, a
 * drop tip and three row backgrounds. The treasury and abyss functions return fragments without a
 * frame of their own, which the recipe joins with a shade for the name and hands to the card
 * helper. Fragments joined in one picture share their gradient ids, so each id must stay distinct
 * there.
 */
import { GROUNDS } from "#art/battleground";
import { BRASS_RIM, board, card, rays, STEEL_RIM, turned } from "#art/card";
import { CHEST_BODY, CHEST_LID, CHEST_TREASURE } from "#art/chest";
import { picture, place } from "#art/drawing";
import { figure, type Look, palettes } from "#art/figure";
import { placedIcon } from "#art/icon";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/** A heap of gold with its upper edge in the light. */
const GOLD = `
  <path fill="${INK}" d="M-196,6 L-150,-34 L-96,-30 L-58,-62 L-8,-52 L34,-78 L84,-50 L128,-56 L196,6 Z"/>
  <path fill="#B4782A" d="M-184,4 L-148,-28 L-94,-24 L-56,-55 L-7,-45 L34,-70 L82,-43 L126,-48 L184,4 Z"/>
  <path fill="#E6B04A" d="M-148,-28 L-94,-24 L-56,-55 L-7,-45 L34,-70 L82,-43 L126,-48 L150,-26 L96,-30 L40,-46 L0,-22 L-52,-32 L-92,-6 Z"/>
  <path fill="#FFE9B0" d="M-94,-24 L-56,-55 L-7,-45 L-40,-40 Z M-7,-45 L34,-70 L82,-43 L38,-54 Z"/>`;

/** The treasury: pillars in warm dusk, an open chest on a heap of gold. */
function treasury(width: number, height: number, x: number, foot: number, scale: number): string {
  // A shaft 46 wide with a lit strip of 14, on a base that juts out 8 to either side and spans the
  // floor line.
  const pillar = (at: number) => `
    <path fill="#3A1F1E" d="M${at},0 H${at + 46} V${height} H${at} Z"/><path fill="#55302A" d="M${at},0 H${at + 14} V${height} H${at} Z"/>
    <path fill="#6E4232" d="M${at - 8},${foot - 8} H${at + 54} V${foot + 8} H${at - 8} Z"/>`;
  // Pillars stand 130 apart from -20 on, with one more than the width calls for, so that the start
  // left of the edge leaves no gap on the right. A width of 620 gives ceil(4.77) + 1 = 6, the last
  // one at 630, just outside.
  const pillars = Array.from({ length: Math.ceil(width / 130) + 1 }, (_, at) => pillar(at * 130 - 20)).join("");
  // The lid is raised by 126 and flattened to 0.62 of its height, which makes it look thrown open.
  // It comes first, so treasure and body cover its lower part.
  const chest = `<g transform="translate(0 -126) scale(1 .62)">${CHEST_LID}</g>${CHEST_TREASURE}${CHEST_BODY}`;
  // Order is depth: wall, pillars, rays, floor, the big heap, the chest, then a small heap in
  // front. Offsets along x grow with the scale; on the list card the small heap stands at 455 +
  // 120 * 0.86, about 558.
  return `<linearGradient id="dusk" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#1A1016"/><stop offset="1" stop-color="#6E3226"/>
    </linearGradient>
    <path fill="url(#dusk)" d="M0,0 H${width} V${height} H0 Z"/>${pillars}
    ${rays(x, foot - 90 * scale, 330 * scale, "#FFB347", 14, 0.3)}
    <path fill="#2A1614" d="M0,${foot} H${width} V${height} H0 Z"/><path fill="#7A4632" d="M0,${foot} H${width} V${foot + 4} H0 Z"/>
    <g transform="translate(${x} ${foot + 10}) scale(${scale * 1.25})">${GOLD}</g>
    <g transform="translate(${x} ${foot - 8}) rotate(-4) scale(${scale})">${chest}</g>
    <g transform="translate(${x + 120 * scale} ${foot + 16}) scale(${scale * 0.6})">${GOLD}</g>`;
}

/** The abyss: a colossus waits where the light ends. */
function abyss(): string {
  const colours = GROUNDS.abyss;
  // The named tones must follow the spread, or the palette's own would win; parts not named here
  // keep the colours of the demon palette.
  const dark: Look = {
    ...palettes.demon.dusk,
    hide: ["#4A3866", "#33264A", "#221A36"],
    stone: ["#443A5C", "#2E2744", "#1E1930"],
    bone: ["#5C4C78", "#44385E", "#2C2444"],
    trim: ["#5C4C78", "#44385E", "#2C2444"],
    leather: ["#3A2F52", "#2A2140", "#1C162E"],
  };
  // Joined from back to front, since later SVG shapes cover earlier ones.
  const scene = ["sky", "far", "mid"].map((layer) => place(`scenes/${layer}`, "", colours)).join("");
  // The negative x scale mirrors the colossus. Its origin lies at y 330, far below the card's
  // height of 200, and the jagged ground is painted last to cover the lower edge.
  return `<g transform="translate(0 -420) scale(.87)">${scene}</g>
    ${rays(470, 110, 230, "#B07AE8", 10, 0.2)}
    <g transform="translate(470 330) scale(-.5 .5)">${figure("colossus", { look: dark, ink: "#120E20" })}</g>
    <path fill="#0E0B18" d="M0,182 L70,172 L150,184 L240,170 L330,186 L430,174 L520,186 L620,172 V200 H0 Z"/>`;
}

/** Names are written on the left side of a card. */
const writing = (width: number, height: number) => `<linearGradient id="name" x1="0" y1="0" x2="1" y2="0">
    <stop offset="0" stop-color="${INK}" stop-opacity=".82"/><stop offset=".56" stop-color="${INK}" stop-opacity="0"/>
  </linearGradient><path fill="url(#name)" d="M0,0 H${width} V${height} H0 Z"/>`;

/**
 * The rim's three tones run from top to bottom; upper and lower colour the two parts of the face,
 * and light is the thin line along its top.
 */
function layer(rim: readonly [string, string, string], upper: string, lower: string, light: string) {
  // Nested boards at insets 0, 3, 6 and 8 form outline, rim, inner line and face. The slices keep
  // the corners from stretching.
  return picture(
    620,
    110,
    `<linearGradient id="rim" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="${rim[0]}"/><stop offset=".4" stop-color="${rim[1]}"/><stop offset="1" stop-color="${rim[2]}"/>
    </linearGradient>
    <path fill="${INK}" d="${board(620, 106, 0)}"/><path fill="url(#rim)" d="${board(620, 106, 3)}"/>
    <path fill="${INK}" d="${board(620, 106, 6)}"/><path fill="${lower}" d="${board(620, 106, 8)}"/>
    <path fill="${upper}" d="M20,8 H600 L612,20 V50 L8,62 V20 Z"/><path fill="${light}" d="M20,8 H600 L603,11 H17 Z"/>`,
    { slices: [30, 30, 34, 30] },
  );
}

/**
 * The keys are the names under which prefabs ask for textures, such as card_treasure in the
 * dungeon list and layer_locked in the layer row. On the list card the chest stands at 455 of 620,
 * clear of the shade for the name, which fades out at 0.56 of the width, about 347. The details
 * picture has its chest in the centre, at 280 of 560.
 */
const dungeons: Recipe = () => ({
  card_treasure: card(620, 200, treasury(620, 200, 455, 164, 0.86) + writing(620, 200)),
  card_abyss: card(620, 200, abyss() + writing(620, 200)),
  des_treasure: card(560, 320, treasury(560, 320, 280, 262, 1.3)),
  tip_rune: picture(
    96,
    40,
    `<path fill="${INK}" d="M12,0 H96 V40 H12 L0,20 Z"/><path fill="#A9331A" d="M14,3 H93 V37 H14 L4,20 Z"/>
    <path fill="#E8642A" d="M14,3 H93 V18 H5 Z"/><path fill="#FFB05C" d="M14,3 H93 V6 H12 Z"/>
    ${placedIcon("rune-stone", "blue", 36, 20, 32)}${turned("upgrade", "green", 70, 20, 28)}`,
  ),
  layer_locked: layer(["#5A6672", "#3A4450", "#222A34"], "#1C242E", "#151C25", "#2C3642"),
  layer_normal: layer(STEEL_RIM, "#2E4356", "#213142", "#64788C"),
  layer_selected: layer(BRASS_RIM, "#C4501E", "#8A2A16", "#FFB05C"),
});

export default dungeons;
