/** The four places that the stages lead through in turn, ten stages each. */
const PLACES = ["废墟", "余烬", "圣殿", "深渊"];

/** The place of a stage, from 1. */
export const placeOf = (stage: number): number => (Math.floor((stage - 1) / 10) % PLACES.length) + 1;

export const placeName = (stage: number): string => PLACES[placeOf(stage) - 1];

export const mapOf = (stage: number): string => `map${placeOf(stage)}`;

/**
 * Each mode keeps one backdrop, in the colours of its card. The treasury opens among the ruins and the arena among the
 * embers, so neither has that place's map.
 */
export const MODE_MAPS = { treasury: "map2", arena: "map3", abyss: "map4" } as const;
