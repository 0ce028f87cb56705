/*
 * Makes one white glow for drops and six clips that turn it and tint it, one for each quality.
 * Since the tint comes from the clip, a new quality needs only a new colour and not a new picture.
 */
import { clip } from "#art/clip";
import { picture } from "#art/drawing";
import type { MadeClip, Recipe } from "#recipe";

type Colour = [r: number, g: number, b: number];

const GREEN: Colour = [124, 224, 90];
const BLUE: Colour = [92, 184, 255];
const VIOLET: Colour = [190, 120, 255];
const YELLOW: Colour = [255, 206, 72];
const RED: Colour = [255, 92, 72];

const colour = ([r, g, b]: Colour) => ({ r, g, b, a: 255 });

/** The glow behind a drop turns once and shows its quality; the highest one runs through all colours. */
function turning(...colours: Colour[]): MadeClip {
  // Several colours end on the first again, so that the loop closes without a jump. Five colours
  // make six keys, at 0, 0.4, 0.8, 1.2, 1.6 and 2 seconds. A single colour makes one key at 0, and
  // Math.max keeps that from being 0 / 0.
  const all = colours.length > 1 ? [...colours, colours[0]] : colours;
  return clip(2, true, {
    "": {
      angle: [
        [0, 0],
        [2, -360],
      ],
      color: all.map((one, at) => [(at * 2) / Math.max(1, all.length - 1), colour(one)]),
    },
  });
}

/** Soft light with eight rays, white, so that the clips can colour it. */
function glow(): string {
  const rays = Array.from({ length: 8 }, (_, at) => {
    // Long and short rays alternate: the tips lie at y 2 and y 22 before turning.
    const reach = at % 2 === 0 ? 78 : 58;
    return `<path transform="rotate(${at * 45} 80 80)" fill="url(#ray)" d="M73,80 L77,${80 - reach} H83 L87,80 Z"/>`;
  });
  // The ray gradient is measured in the picture's units from the centre 80,80. Measured by each
  // thin ray's own box, it would not fade outwards from the middle.
  return `<radialGradient id="halo">
      <stop offset="0" stop-color="#FFFFFF" stop-opacity=".85"/><stop offset=".55" stop-color="#FFFFFF" stop-opacity=".3"/>
      <stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/>
    </radialGradient>
    <radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="80" cy="80" r="80">
      <stop offset=".2" stop-color="#FFFFFF" stop-opacity=".9"/><stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/>
    </radialGradient>
    <circle cx="80" cy="80" r="66" fill="url(#halo)"/>${rays.join("")}`;
}

const drops: Recipe = () => ({
  "texture/glow": picture(160, 160, glow()),
  "lv/animation": turning(GREEN),
  "lan/animation": turning(BLUE),
  "zi/animation": turning(VIOLET),
  "huang/animation": turning(YELLOW),
  "hong/animation": turning(RED),
  "cai/animation": turning(RED, YELLOW, GREEN, BLUE, VIOLET),
});

export default drops;
