/*
 * Draws the picture for the first-advert gift: a hero between a pale feathered wing and a red bat
 * wing, on a ground that runs from blue to red. Later shapes cover earlier ones, so the dark band
 * for the words comes last and lies over the hero's lower part.
 */
import { card, rays } from "#art/card";
import { figure } from "#art/figure";
import { placedIcon } from "#art/icon";
import type { Recipe } from "#recipe";

const [WIDTH, HEIGHT] = [580, 340];
/**
 * The axis of the mirror. The feathered wing is placed at 290 + 140 = 430 like the bat wing, then
 * flipped by x to 580 - x, which brings it to 150, as far left of the middle as the other is
 * right.
 */
const MIDDLE = WIDTH / 2;

/** The hero between the two wings of the first-advert gift. The lowest 90 units are left to the words. */
const wings: Recipe = () => ({
  img_wings: card(
    WIDTH,
    HEIGHT,
    `<linearGradient id="ground" x1="0" y1="0" x2="1" y2="0">
      <stop offset="0" stop-color="#1E4A5E"/><stop offset=".5" stop-color="#2A2440"/><stop offset="1" stop-color="#6A2418"/>
    </linearGradient>
    <path fill="url(#ground)" d="M0,0 H${WIDTH} V${HEIGHT} H0 Z"/>${rays(MIDDLE, 150, 380, "#FFE0A0", 18, 0.24)}
    <g transform="translate(${WIDTH} 0) scale(-1 1)">${placedIcon("feathered-wing", "bone", MIDDLE + 140, 132, 220)}</g>
    ${placedIcon("bat-wing", "red", MIDDLE + 140, 132, 220)}
    <g transform="translate(${MIDDLE} 318) scale(.6)">${figure("hero-a")}</g>
    <path fill="#0B0E14" fill-opacity=".86" d="M0,250 H${WIDTH} V${HEIGHT} H0 Z"/><path fill="#D9A441" d="M0,248 H${WIDTH} V251 H0 Z"/>`,
  ),
});

export default wings;
