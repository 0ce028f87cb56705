/** States that last. */
export const UnitAnimationStateName = { Idle: "idle", Run: "run", Hit: "hit", Died: "died" } as const;

/** Actions that play once. */
export const UnitAnimationActionName = {
  NormalA: "normalA",
  NormalB: "normalB",
  Growl: "growl",
  Skill: "skill",
  Skill1: "skill1",
  Skill2: "skill2",
  Skill3: "skill3",
} as const;

/**
 * Merges the lasting states and the one-off actions into one lookup. A key present in both would
 * silently take the action's value, because that spread comes last.
 */
export const UnitAnimationName = { ...UnitAnimationStateName, ...UnitAnimationActionName } as const;

export const UnitAnimationActionPrefix = { Normal: "normal", Skill: "skill" } as const;

/** Tried first when a skeleton lacks the requested animation. */
export const UnitAnimationFallbackOrder: readonly string[] = [UnitAnimationName.Idle, UnitAnimationName.Run];

/**
 * Each key equals its value, so the type below, built from the keys, also describes the values.
 * Renaming only one side would break that match.
 */
export const AnimationIntentKind = { Locomotion: "Locomotion", Cast: "Cast", Death: "Death" } as const;
export type AnimationIntentKind = keyof typeof AnimationIntentKind;

/**
 * `None` exists only for playback: it marks that nothing has been applied yet, and no request can
 * carry it.
 */
export const AnimationPlaybackKind = { None: "None", ...AnimationIntentKind } as const;
export type AnimationPlaybackKind = keyof typeof AnimationPlaybackKind;

/**
 * The keys must match `AnimationIntentKind`, since `emptyRequest` looks the priority up by kind.
 * Only the order of the numbers matters, as `enqueue` compares them with a strict greater-than.
 */
export const AnimationRequestPriority = { Death: 300, Cast: 200, Locomotion: 100 } as const;

export function isUnitBaseAnimationState(name: string): boolean {
  return isUnitLoopAnimationState(name) || isUnitHitAnimation(name) || isUnitDiedAnimation(name);
}

export function isUnitLoopAnimationState(name: string): boolean {
  return name === UnitAnimationName.Idle || name === UnitAnimationName.Run;
}

export function isUnitDiedAnimation(name: string): boolean {
  return name === UnitAnimationName.Died;
}

export function isUnitHitAnimation(name: string): boolean {
  return name === UnitAnimationName.Hit;
}

export function isUnitNormalAttackAnimation(name: string): boolean {
  // Exact names only, unlike the prefix test for skills: "normalC" would not count.
  return name === UnitAnimationName.NormalA || name === UnitAnimationName.NormalB;
}

export function isUnitSkillAnimation(name: string): boolean {
  // "growl" lacks the prefix and needs its own check. The prefix also admits names that are not
  // listed, such as "skill4".
  return name === UnitAnimationName.Growl || name.startsWith(UnitAnimationActionPrefix.Skill);
}

export function isUnitCastAnimation(name: string): boolean {
  return isUnitNormalAttackAnimation(name) || isUnitSkillAnimation(name);
}

export function resolveUnitLocomotionAnimation(moving: boolean): string {
  return moving ? UnitAnimationName.Run : UnitAnimationName.Idle;
}
