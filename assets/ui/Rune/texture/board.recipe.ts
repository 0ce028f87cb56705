/*
 * Draws the pictures of the rune pages as SVG text: two wide backdrops, the marks for slots, a
 * check box with its tick, and the bloodline icons. Most shapes are built round the point 0,0, and
 * `centred` then sets the view so that this point falls in the middle. The slab takes the
 * positions of its slots from the same table function that lists the runes' slots, so its groove
 * follows that table. The recipe at the end gives the finished pictures by name.
 */
import { picture } from "#art/drawing";
import { icon } from "#art/icon";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";
import { runeSlots } from "#tools/tables/runes";

const NIGHT = "#101823";

/**
 * The gradient has the fixed id `glow`, which shapes use as `url(#glow)`, so a picture can hold
 * one such glow.
 */
const glow = (color: string, strength: number) =>
  `<radialGradient id="glow"><stop offset="0" stop-color="${color}" stop-opacity="${strength}"/>
    <stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient>`;

/** The outline of a slot, by its distance from the centre. */
function octagon(far: number): string {
  // The ratio 0.42 makes the eight sides nearly equal; for a `far` of 54, `near` is 23, so a flat
  // side is 46 long.
  const near = Math.round(far * 0.42);
  return `M${-near},${-far} H${near} L${far},${-near} V${near} L${near},${far} H${-near} L${-far},${near} V${-near} Z`;
}

/**
 * The view starts at minus half of each size: 720 by 432 gives -360,-216, which is why the
 * backdrops below begin their paths there.
 */
const centred = (width: number, height: number, body: string) =>
  picture(width, height, body, { view: [-width / 2, -height / 2, width, height] });

/** A slab in moonlight, with a groove that joins the slots. */
function board() {
  // The points join in the order of the slots, so that order decides the outline of the polygon.
  const ring = (scaleX: number, scaleY: number) =>
    runeSlots()
      .map(({ pos: [x, y] }) => `${x * scaleX},${y * scaleY}`)
      .join(" ");
  // The last three polygons share one outline with strokes of 22, 12 and 4, so the narrower ones
  // leave edges of the wider ones showing: 5 of ink and 4 of bronze on either side.
  return centred(
    720,
    432,
    `${glow("#4A8C9C", 0.55)}<path fill="${NIGHT}" d="M-360,-216 H360 V216 H-360 Z"/>
    <polygon points="${ring(1.18, 1.4)}" fill="#17222F" stroke="#2F4558" stroke-width="3"/>
    <ellipse rx="356" ry="212" fill="url(#glow)"/>
    <polygon points="${ring(1, 1)}" fill="#101A24" fill-opacity=".55" stroke="${INK}" stroke-width="22"/>
    <polygon points="${ring(1, 1)}" fill="none" stroke="#8C5A22" stroke-width="12"/>
    <polygon points="${ring(1, 1)}" fill="none" stroke="#D9A441" stroke-width="4"/>`,
  );
}

/** The glow of the forge behind its anvil. */
const hearth = () =>
  centred(
    720,
    196,
    `${glow("#E8642A", 0.6)}<path fill="${NIGHT}" d="M-360,-98 H360 V98 H-360 Z"/>
    <ellipse cx="-132" cy="-8" rx="228" ry="92" fill="url(#glow)"/>
    <path stroke="${INK}" stroke-width="14" d="M-254,-16 H-10"/><path stroke="#D9A441" stroke-width="5" d="M-254,-16 H-10"/>`,
  );

/**
 * The ink stroke is 4 wider and is painted first, which leaves a rim of 2 on both sides of the
 * coloured line.
 */
const outlined = (path: string, color: string, width: number) =>
  `<path fill="none" stroke="${INK}" stroke-width="${width + 4}" d="${path}"/>
  <path fill="none" stroke="${color}" stroke-width="${width}" d="${path}"/>`;

/**
 * The keys are the picture names that layouts ask for, such as `texture/box` and `texture/tick` in
 * the rune cell. Box and tick have the same size of 44, so the tick lies squarely over the box.
 */
const pictures: Recipe = () => ({
  board: board(),
  hearth: hearth(),
  picked: centred(124, 124, outlined(octagon(54), "#FFE0A0", 5)),
  waiting: centred(
    148,
    148,
    `${glow("#FF9A4A", 3)}<circle r="74" fill="url(#glow)"/><path fill="#FFB05C" d="${octagon(60)}"/>`,
  ),
  add: centred(
    48,
    48,
    `<path fill="#64788C" stroke="${INK}" stroke-width="3" d="M-5,-19 H5 V-5 H19 V5 H5 V19 H-5 V5 H-19 V-5 H-5 Z"/>`,
  ),
  level: centred(
    48,
    32,
    `<path fill="${INK}" stroke="#D9A441" stroke-width="2" d="M-14,-13 H14 L22,0 L14,13 H-14 L-22,0 Z"/>`,
  ),
  /** An empty check box. */
  box: centred(44, 44, `<path fill="${NIGHT}" d="${octagon(17)}"/>${outlined(octagon(17), "#A9BBCB", 3)}`),
  tick: centred(
    44,
    44,
    `<path fill="#5DB848" stroke="${INK}" stroke-width="3" d="${octagon(19)}"/>${outlined("M-11,0 L-3,8 L11,-8", "#F3EBD8", 5)}`,
  ),
  bloodline: icon("drop", "red", 84),
  bloodline_1: icon("wolf-head", "bone", 56),
  bloodline_2: icon("eagle-emblem", "bone", 56),
  bloodline_3: icon("dragon-head", "bone", 56),
});

export default pictures;
