import type { Tone } from "#art/palette";

/** The shapes of the three sets of parts, by the position of the equipment: weapon, helmet, clothes, ring, pants, shoes. */
export const SHAPES: Record<number, readonly [string, string, string]> = {
  1: ["broadsword", "curvy-knife", "relic-blade"],
  2: ["headband-knot", "cowled", "horned-helm"],
  3: ["lamellar", "leather-armor", "cape-armor"],
  4: ["ring", "diamond-ring", "skull-signet"],
  5: ["trousers", "armored-pants", "armor-cuisses"],
  6: ["boots", "leather-boot", "metal-boot"],
};

/** The tones that stand for the four palettes of the figure. */
export const PALETTE_TONES: readonly Tone[] = ["metal", "green", "red", "blue"];

export const WING_TONES: readonly Tone[] = ["bone", "green", "blue", "violet", "gold", "red", "ember"];
