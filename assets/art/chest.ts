/*
 * Composes pictures of a treasure chest from three shared SVG fragments: body, lid and treasure.
 * The fragments have the chest's middle at x 0 and hold no ids, so they can be joined as plain
 * strings. What a picture shows depends on where the lid goes and on the order of the strings,
 * since later ones cover earlier ones.
 */
import type { MadePicture } from "#recipe";
import { type Box, picture } from "./drawing";
import { part, rig } from "./figure";
import { INK } from "./palette";

/**
 * Light, base and shade, picked by index in the fragments below.
 */
const WOOD = ["#A87850", "#74503A", "#4A3228"];
const BRASS = ["#FFE0A0", "#D9A441", "#8C5A22"];
/**
 * With `paint-order="stroke"` the fill covers the inner half of the stroke, so 4 of its 8 units
 * show around a shape.
 */
const OUTLINE = `stroke="${INK}" stroke-width="8" stroke-linejoin="round" paint-order="stroke"`;

/** Foot of the chest at 0, 0. */
export const CHEST_BODY = `
  <path fill="${WOOD[1]}" ${OUTLINE} d="M-92,-88 H92 L86,0 H-86 Z"/>
  <path fill="${WOOD[0]}" d="M-92,-88 H92 L91,-68 H-91 Z"/>
  <path fill="${WOOD[2]}" d="M-88,-26 H88 L86,0 H-86 Z"/>
  <path fill="${INK}" opacity=".5" d="M-90,-58 H90 V-55 H-90 Z M-89,-30 H89 V-27 H-89 Z"/>
  <path fill="${BRASS[1]}" ${OUTLINE} d="M-92,-88 H-64 L-60,0 H-86 Z M92,-88 H64 L60,0 H86 Z"/>
  <path fill="${BRASS[0]}" d="M-92,-88 H-64 L-63,-72 H-91 Z M92,-88 H64 L63,-72 H91 Z"/>
  <path fill="${BRASS[2]}" d="M-88,-18 H-61 L-60,0 H-86 Z M88,-18 H61 L60,0 H86 Z"/>
  <path fill="${BRASS[1]}" ${OUTLINE} d="M-22,-96 H22 V-54 L0,-38 L-22,-54 Z"/>
  <path fill="${BRASS[0]}" d="M-22,-96 H22 V-82 H-22 Z"/>
  <path fill="${INK}" d="M0,-78 L8,-70 L4,-64 L6,-52 H-6 L-4,-64 L-8,-70 Z"/>`;

/** The lid, its lower edge at 0, 0. */
export const CHEST_LID = `
  <path fill="${WOOD[1]}" ${OUTLINE} d="M-98,2 C-100,-46 -70,-74 -40,-74 H40 C70,-74 100,-46 98,2 Z"/>
  <path fill="${WOOD[0]}" d="M-92,-34 C-82,-60 -62,-74 -40,-74 H40 C62,-74 82,-60 92,-34 Z"/>
  <path fill="${BRASS[1]}" ${OUTLINE} d="M-98,2 C-100,-40 -78,-68 -52,-73 L-34,-74 C-58,-62 -70,-36 -68,2 Z M98,2 C100,-40 78,-68 52,-73 L34,-74 C58,-62 70,-36 68,2 Z"/>
  <path fill="${BRASS[0]}" d="M-91,-36 C-84,-56 -70,-69 -52,-73 L-34,-74 C-50,-66 -61,-52 -65,-36 Z M91,-36 C84,-56 70,-69 52,-73 L34,-74 C50,-66 61,-52 65,-36 Z"/>
  <path fill="${BRASS[1]}" ${OUTLINE} d="M-98,-12 H98 V4 H-98 Z"/>
  <path fill="${BRASS[0]}" d="M-98,-12 H98 V-6 H-98 Z"/>`;

/** What shines out when the lid is up. */
export const CHEST_TREASURE = `
  <path fill="${INK}" d="M-90,-92 C-88,-132 -60,-156 -34,-156 H34 C60,-156 88,-132 90,-92 L86,-80 H-86 Z"/>
  <path fill="#5A2A14" d="M-82,-96 C-80,-128 -56,-148 -32,-148 H32 C56,-148 80,-128 82,-96 Z"/>
  <path fill="#FFB347" d="M-84,-84 L-70,-104 L-52,-100 L-38,-118 L-16,-108 L2,-126 L20,-110 L40,-120 L54,-102 L72,-106 L84,-84 Z"/>
  <path fill="#FFE9A8" d="M-52,-100 L-38,-118 L-16,-108 L2,-126 L20,-110 L40,-120 L54,-102 L30,-98 L6,-108 L-18,-96 Z"/>
  <path fill="#5CC8F0" stroke="${INK}" stroke-width="4" stroke-linejoin="round" d="M22,-120 L36,-134 L50,-122 L38,-100 Z"/>
  <path fill="#E8483C" stroke="${INK}" stroke-width="4" stroke-linejoin="round" d="M-44,-112 L-32,-126 L-18,-114 L-30,-94 Z"/>`;

/**
 * Leaves 10 units below the foot at y 0 and has room for the raised lid, whose top is near -172.
 */
const VIEW: Box = [-112, -180, 224, 190];
const at = (y: number, body: string) => `<g transform="translate(0 ${y})">${body}</g>`;

/**
 * `size` is the width; the height follows from the view, so 224 gives 190. The lid sits at -90 and
 * its band ends 4 lower, at -86, which overlaps the body's top at -88 and leaves no gap. It is
 * drawn after the body and hides the top of the lock plate.
 */
export function closedChest(size: number): MadePicture {
  const body = CHEST_BODY + at(-90, CHEST_LID);
  return picture(size, (size * VIEW[3]) / VIEW[2], body, { view: VIEW });
}

/**
 * The lid goes first because it stands behind the treasure, and the body goes last to cover the
 * treasure's lower edge, which reaches down to -80.
 */
export function openChest(size: number): MadePicture {
  // Flattened to 62%, the lid looks tipped back; its band ends at about -123.5, well above the
  // body.
  const lid = `<g transform="translate(0 -126) scale(1 .62)">${CHEST_LID}</g>`;
  return picture(size, (size * VIEW[3]) / VIEW[2], lid + CHEST_TREASURE + CHEST_BODY, { view: VIEW });
}

/** The chest that flies across the fight tab, on its way to the left. */
export function wingedChest(size: number): MadePicture {
  // Wings take the angel's own colours; `part` mixes the far one with ink, which sets it back.
  const wing = (side: "near" | "far") => part("wings/feather", rig("angel").look, side);
  // The far wing is drawn before the chest and the near one after it. The negative x scale mirrors
  // both.
  const body = `<g transform="translate(40 -104) rotate(14) scale(-.62 .62)">${wing("far")}</g>${CHEST_BODY}${at(-90, CHEST_LID)}
    <g transform="translate(10 -84) scale(-.74 .74)">${wing("near")}</g>`;
  // The picture is square but the view is 330 by 260, so SVG's default fitting centres the drawing
  // and leaves empty strips above and below: at size 330, 35 each.
  return picture(size, size, `<g transform="translate(-14 0) rotate(-6)">${body}</g>`, {
    view: [-124, -232, 330, 260],
  });
}
