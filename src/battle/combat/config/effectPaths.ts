/** Where the prefab of a skill's `effectPrefab` lies in the battle bundle. */
export const skillEffectPath = (name: string): string => `prefab/effects/skillEffect/${name}/prefab`;

/** Where the prefab of a buff's `effect` lies in the battle bundle. */
export const buffEffectPath = (name: string): string => `prefab/effects/buffEffect/${name}/prefab`;
