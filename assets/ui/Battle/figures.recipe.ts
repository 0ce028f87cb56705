/*
 * Draws the victor and the fallen hero for the battle result, and the monster for the duel popup.
 * A pose turns and shifts the joints of a ready figure, which is then scaled and set on a ground
 * shadow in front of rays.
 */
import { rays } from "#art/card";
import { picture } from "#art/drawing";
import { figure, type Pose, type Rig, rig } from "#art/figure";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/** Sword to the sky, in the far hand, so that his face stays free. */
const VICTOR: Pose = {
  body: { r: -8, y: -4 },
  head: -8,
  "leg-r": 10,
  "shoe-r": -10,
  "leg-l": -14,
  "shoe-l": 14,
  "arm-l": -128,
  "weapon-l": 158,
  "arm-r": 34,
};
/**
 * The same sword moves to the left joint, and the entry for the right one is dropped, or he would
 * hold two. The filter makes a new list, so the hero's shared rig stays as it is.
 */
const RAISED: Rig["draw"] = [
  ["weapon-l", "hero-a/weapon", "near"],
  ...rig("hero-a").draw.filter(([joint]) => joint !== "weapon-r"),
];

/** On one knee, leaning on the blade. */
const FALLEN: Pose = {
  root: { y: 52 },
  body: { r: 22, y: 6 },
  head: 20,
  "leg-r": { r: 62, y: 10 },
  "shoe-r": 20,
  "leg-l": { r: -50, y: -6 },
  "shoe-l": 48,
  "arm-r": -70,
  "weapon-r": 220,
  "arm-l": -30,
};

/**
 * The reach is half the width: 84 gives a shadow 168 wide, always 24 high.
 */
const shadow = (x: number, y: number, reach: number) =>
  `<ellipse cx="${x}" cy="${y}" rx="${reach}" ry="12" fill="${INK}" opacity=".5"/>`;

/**
 * The fallen hero is clipped at 384, just under the ground line, so that nothing of him or his
 * blade shows below it. The clip sits on the outer group, so its numbers are in units of the
 * picture and not scaled by .62.
 */
const figures: Recipe = () => ({
  "texture/victor": picture(
    420,
    400,
    `${rays(210, 200, 205, "#FFC46A", 14, 0.3)}${shadow(206, 380, 84)}
    <g transform="translate(206 378) scale(.62)">${figure("hero-a", { pose: VICTOR, draw: RAISED })}</g>`,
  ),
  "texture/fallen": picture(
    420,
    400,
    `${rays(210, 230, 190, "#5C8A90", 10, 0.16)}${shadow(212, 380, 110)}
    <clipPath id="ground"><path d="M0,0 H420 V384 H0 Z"/></clipPath>
    <g clip-path="url(#ground)"><g transform="translate(206 378) scale(.62)">${figure("hero-a", { pose: FALLEN })}</g></g>`,
  ),
  /** The chase monster before the duel. */
  "texture/chaser": picture(
    420,
    400,
    `${rays(210, 200, 200, "#BDF3F5", 16, 0.3)}${shadow(216, 384, 80)}
    <g transform="translate(230 382) scale(.72)">${figure("angel")}</g>`,
  ),
});

export default figures;
