/** The currencies: rows of `base_resource`. */
export enum ResourceId {
  Gold = 1,
  Diamond = 2,
  Experience = 3,
  /** Pays for sacrifice levels. */
  Essence = 4,
  TalentPoint = 5,
}
