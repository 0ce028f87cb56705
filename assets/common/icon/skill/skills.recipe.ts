/*
 * Draws the skill and talent icons in layers: an ink disc, a field of two facets in dark shades of
 * the tone, and a pale shape on top. The table picks shape and tone, and the tone then decides the
 * field colours as well as the lower colour of the shape.
 */
import { picture } from "#art/drawing";
import { placedIcon, SKILL_DISC } from "#art/icon";
import { INK, mix, TONES, type Tone } from "#art/palette";
import type { MadePicture, Recipe } from "#recipe";

const SKILLS: Record<string, [shape: string, tone: Tone]> = {
  skill_1001: ["broadsword", "metal"],
  skill_1002: ["lightning-storm", "blue"],
  skill_1003: ["saber-slash", "ember"],
  skill_1004: ["heart-plus", "green"],
  skill_1005: ["two-shadows", "violet"],
  skill_1006: ["meteor-impact", "ember"],
  skill_1007: ["burning-embers", "ember"],
  skill_1008: ["sword-spin", "metal"],
  skill_1009: ["on-target", "gold"],
  skill_1010: ["crossed-slashes", "blue"],
  skill_1011: ["blade-bite", "red"],
  skill_1012: ["aura", "gold"],
  skill_1013: ["magic-shield", "blue"],
  talent_attack: ["mighty-force", "red"],
  talent_defence: ["checked-shield", "blue"],
  talent_life: ["shining-heart", "green"],
};

/** Upper and lower facet of the field behind an icon: the dark shades of its tone. */
const FIELDS: Partial<Record<Tone, [upper: string, lower: string]>> = {
  metal: ["#54687C", "#263442"],
  gold: ["#A8741C", "#5A380E"],
  ember: ["#C24A1E", "#6A1C14"],
  blue: ["#2A6AA0", "#14304E"],
  violet: ["#6A3A9C", "#2C1650"],
  green: ["#3A8C34", "#1C4222"],
  red: ["#A42A2C", "#4A1218"],
};

/**
 * A twelve-sided field around the centre 64,64, reaching 58 out at top, bottom, left and right.
 */
const FIELD =
  "M64,6 L91.5,17 L111,36.5 L122,64 L111,91.5 L91.5,111 L64,122 L36.5,111 L17,91.5 L6,64 L17,36.5 L36.5,17 Z";
/**
 * Follows the upper corners of the field, then leaves its edge at 119,56 and dips to 64,78 before
 * rising to 9,56, so the two facets meet in a shallow V.
 */
const UPPER = "M64,6 L91.5,17 L111,36.5 L119,56 L64,78 L9,56 L17,36.5 L36.5,17 Z";

function skill(shape: string, tone: Tone): MadePicture {
  // Only tones with an entry in FIELDS can be used: bone or leather would make this destructuring
  // throw, so give such a tone its two shades first.
  const [upper, lower] = FIELDS[tone]!;
  const [light, base] = TONES[tone];
  // The lower colour fills the whole field and the upper one is painted over it, so their order
  // matters and no seam can open between them.
  return picture(
    128,
    128,
    `<path fill="${INK}" d="${SKILL_DISC}"/><path fill="${lower}" d="${FIELD}"/><path fill="${upper}" d="${UPPER}"/>
    ${placedIcon(shape, [TONES.bone[0], mix(light, base, 0.6)], 64, 64, 78, 38)}`,
  );
}

const skills: Recipe = () =>
  Object.fromEntries(Object.entries(SKILLS).map(([name, [shape, tone]]) => [name, skill(shape, tone)]));

export default skills;
