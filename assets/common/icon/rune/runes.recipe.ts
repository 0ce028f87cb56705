/*
 * Draws each rune stone as a text of SVG: three tones by three glyphs, each once as a fragment and
 * once whole. The outline serves both as the dark rim and as the clip for the facets, so one
 * drawing routine fits both forms.
 */
import { picture } from "#art/drawing";
import { shapePath } from "#art/icon";
import { INK, mix, TONES, type Tone } from "#art/palette";
import type { MadePicture, Recipe } from "#recipe";

const TYPES: Tone[] = ["red", "blue", "green"];
const BLOODLINES = ["wolf-head", "eagle-emblem", "dragon-head"];

/**
 * Both outlines share the points of the left side, from 24,6 back round through 21,75 to 5,22, so
 * the two forms match there.
 */
const WHOLE = "M24,6 L56,5 L72,20 L75,54 L60,74 L21,75 L6,58 L5,22 Z";
/** The same stone, broken off along its right third. */
const FRAGMENT = "M24,6 L50,5 L55,17 L48,28 L57,40 L50,51 L56,62 L49,74 L21,75 L6,58 L5,22 Z";

/**
 * The id ties the clip path to the group that uses it, so both places must carry the same one. The
 * rim is stroked 7 wide before the clipped group: its outer half stays visible, while the facets
 * cover the inner half. The glyph is drawn twice, first in ink with a stroke of 40, which the
 * scale of .084 shrinks to about 3.4, leaving a border of about 1.7 around the pale glyph.
 */
function rune(tone: Tone, glyph: string, outline: string, id: string): MadePicture {
  const [light, base] = TONES[tone];
  const dark = mix(base, INK, 0.55);
  return picture(
    80,
    80,
    `<clipPath id="${id}"><path d="${outline}"/></clipPath>
    <path fill="${INK}" stroke="${INK}" stroke-width="7" stroke-linejoin="round" d="${outline}"/>
    <g clip-path="url(#${id})">
      <path fill="${base}" d="M0,0 H80 V80 H0 Z"/>
      <path fill="${light}" d="M0,0 H80 V22 L60,16 L26,17 L14,28 L0,24 Z"/>
      <path fill="${dark}" d="M0,60 L14,54 L26,64 L57,63 L67,50 L80,48 V80 H0 Z"/>
      <path fill="${mix(base, INK, 0.78)}" d="M26,17 L60,16 L67,26 L67,50 L57,63 L26,64 L14,54 L14,28 Z"/>
      <g transform="translate(19 18) scale(.084)">
        <path fill="${INK}" stroke="${INK}" stroke-width="40" stroke-linejoin="round" d="${shapePath(glyph)}"/>
        <path fill="#FFF6DC" d="${shapePath(glyph)}"/>
      </g>
    </g>`,
  );
}

const runes: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  TYPES.forEach((tone, type) => {
    BLOODLINES.forEach((glyph, bloodline) => {
      const name = `rune_${type + 1}_${bloodline + 1}`;
      // The last number tells the form: rune_2_3_1 is the blue dragon-head as a fragment,
      // rune_2_3_2 the whole stone.
      made[`${name}_1`] = rune(tone, glyph, FRAGMENT, "fragment");
      made[`${name}_2`] = rune(tone, glyph, WHOLE, "whole");
    });
  });
  return made;
};

export default runes;
