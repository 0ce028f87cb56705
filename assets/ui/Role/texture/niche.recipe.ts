/*
 * Paints the backdrop for the hero in layers from back to front: dark wall, two dimmed side
 * niches, the lit middle arch, the floor, and a round pedestal. The order matters, as each layer
 * hides the edges of the one before.
 */
import { picture } from "#art/drawing";
import type { Recipe } from "#recipe";

/**
 * The tip at y -16 lies above the visible area, which begins at y 24, so the arch runs out of the
 * picture at the top.
 */
const ARCH = "M213,372 V242 C226,130 286,36 360,-16 C434,36 494,130 508,242 V372 Z";
/**
 * The left niche, x 23 to 175. The right one is the same path mirrored by x = 720 - x, which puts
 * it at 545 to 697.
 */
const SIDE = "M23,372 V176 C28,120 56,76 98,50 C142,76 170,120 175,176 V372 Z";

/** Where the hero is shown: a niche between two others. The feet stand 56 above the lower edge. */
const niche: Recipe = () => ({
  niche: picture(
    720,
    400,
    `<linearGradient id="deep" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#1E3442"/><stop offset="1" stop-color="#3A6470"/>
    </linearGradient>
    <radialGradient id="light" gradientUnits="userSpaceOnUse" cx="360" cy="190" r="230">
      <stop offset="0" stop-color="#6FA0A4" stop-opacity=".75"/><stop offset="1" stop-color="#6FA0A4" stop-opacity="0"/>
    </radialGradient>
    <path fill="#101A24" d="M0,0 H720 V400 H0 Z"/>
    <g opacity=".7"><path fill="url(#deep)" stroke="#33586A" stroke-width="3" d="${SIDE}"/>
    <path fill="url(#deep)" stroke="#33586A" stroke-width="3" transform="translate(720 0) scale(-1 1)" d="${SIDE}"/></g>
    <path fill="url(#deep)" d="${ARCH}"/><path fill="url(#light)" d="${ARCH}"/>
    <path fill="none" stroke="#4A7C88" stroke-width="5" d="${ARCH}"/>
    <path fill="#22343F" d="M0,352 H720 V424 H0 Z"/><path fill="#3E5C68" d="M0,352 H720 V356 H0 Z"/>
    <ellipse cx="360" cy="370" rx="150" ry="20" fill="#33525C"/><ellipse cx="360" cy="366" rx="150" ry="19" fill="#7E9CA2"/>
    <ellipse cx="360" cy="367" rx="138" ry="16" fill="#54747C"/>`,
    { view: [0, 24, 720, 400] },
  ),
});

export default niche;
