/** `type` of `base_talent`: what activating a talent takes. */
export enum TalentType {
  Points = 1,
  Advert = 2,
}

/** The attribute talents. They take points again and again, so raising one unlocks nothing. */
export const REPEAT_ADD_POINT_TALENT_IDS: ReadonlySet<number> = new Set([400027, 400028, 400029]);

/** How many talent skills the hero carries into battle. */
export const MAX_ACTIVE_SKILLS = 2;
export const MAX_PASSIVE_SKILLS = 4;

/** `type` of the request that changes the carried skills. */
export enum LoadoutAction {
  Load = 1,
  Unload = 2,
}
