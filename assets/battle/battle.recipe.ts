/*
 * Makes the art that battle prefabs share: number fonts, the clip for a struck unit, health bars
 * and their ground, the target icon and an arrow. The recipe returns them under the names the
 * prefabs ask for, so the key ui/arrow is battle:ui/arrow in the HUD. Pictures are given as a
 * width, a height and SVG shapes.
 */
import { picture } from "#art/drawing";
import { placedIcon } from "#art/icon";
import { numberFont } from "#art/numbers";
import { INK } from "#art/palette";
import type { ClipFile } from "#engine/animation/Clip";
import type { Recipe } from "#recipe";

/** The figure's resting scale; the squeeze must end exactly there. */
const REST = 0.4;

/**
 * Width goes from 0.4 to 0.44 while height drops to 0.36, a tenth each way. Both tracks must keep
 * the same times to read as one squeeze.
 */
const squeeze: ClipFile = {
  duration: 0.12,
  loop: false,
  tracks: [
    {
      node: "",
      field: "scaleX",
      keys: [
        [0, REST, "cubicOut"],
        [0.05, 0.44, "sineInOut"],
        [0.12, REST],
      ],
    },
    {
      node: "",
      field: "scaleY",
      keys: [
        [0, REST, "cubicOut"],
        [0.05, 0.36, "sineInOut"],
        [0.12, REST],
      ],
    },
  ],
};

/** A health bar over a head: three flat bands, square, so that it may be cut anywhere. */
function bar(light: string, base: string, shade: string) {
  // The base fills all 12 rows, then light covers 0 to 5 and shade 10 to 12, so the base stays
  // visible from 5 to 10.
  return picture(
    96,
    12,
    `<path fill="${base}" d="M0,0 H96 V12 H0 Z"/><path fill="${light}" d="M0,0 H96 V5 H0 Z"/>
    <path fill="${shade}" d="M0,10 H96 V12 H0 Z"/>`,
  );
}

/**
 * The bar ground's cut corners of 3 lie inside its slices of 6, so stretching it leaves their
 * slant alone.
 */
const battle: Recipe = () => ({
  // White, because code tints it.
  damegeFont: numberFont({ size: 40, characters: ".-", fill: ["#FFFFFF", "#F1F1F1"] }),
  critFont: numberFont({ size: 58, characters: ".-", fill: ["#FFE489", "#FFC02E"] }),
  healFont: numberFont({ size: 40, characters: ".+", fill: ["#C9F59C", "#7BD65A"] }),
  hit_scale_01: { kind: "clip", clip: squeeze },
  "shaders/spine-flash-white": { kind: "shader" },
  "ui/pb_xuetiao_a1": bar("#A6EA7C", "#5FBF4A", "#3B8A34"),
  "ui/pb_xuetiao_b1": bar("#FF8A70", "#DB3A30", "#8E2326"),
  "ui/bar_ground": picture(102, 18, `<path fill="${INK}" d="M3,0 H99 L102,3 V15 L99,18 H3 L0,15 V3 Z"/>`, {
    slices: [6, 6, 6, 6],
  }),
  "ui/target": picture(72, 72, placedIcon("swap-bag", "leather", 36, 36, 68)),
  "ui/arrow": picture(
    32,
    24,
    `<path fill="${INK}" d="M16,0 L32,20 V24 H0 V20 Z"/><path fill="#F07A34" d="M16,5 L27,20 H5 Z"/>
    <path fill="#FFB05C" d="M16,5 L21,12 L9,15 Z"/>`,
  ),
});

export default battle;
