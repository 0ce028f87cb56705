import { isValid, type Skeleton } from "#engine";

/** Returns the slots and bones that an animation keys to their setup pose, after it was cut off. */
export function clearAnimationResidue(skeleton: Skeleton | null, animationName: unknown): void {
  if (!isValid(skeleton) || !skeleton.data) return;
  const { slots, bones } = skeleton.data;
  const timelines = skeleton.data.findAnimation(String(animationName ?? "").trim())?.timelines ?? [];
  const slotNames = timelines.map(({ slotIndex, attachmentNames }) => attachmentNames && slots[slotIndex!]?.name);
  const boneNames = timelines.map(({ boneIndex }) => boneIndex !== undefined && bones[boneIndex]?.name);
  for (const slot of new Set(slotNames)) if (slot) skeleton.slot(slot)?.toSetup();
  for (const bone of new Set(boneNames)) if (bone) skeleton.bone(bone)?.toSetup();
}
