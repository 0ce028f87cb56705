import { isValid, type Skeleton } from "#engine";

/** Returns the slots and bones that an animation keys to their setup pose, after it was cut off. */
export function clearAnimationResidue(skeleton: Skeleton | null, animationName: unknown): void {
  if (isValid(skeleton)) skeleton.keyedPartsToSetup(String(animationName ?? "").trim());
}
