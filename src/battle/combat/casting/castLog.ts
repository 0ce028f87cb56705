import { logger } from "#framework";

/** For casting and all that follows from it: skill effects, their entities and damage formulas. */
export const castLog = logger("SkillCastSystem");
