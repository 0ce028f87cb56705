/** The members of the JSON skeleton format that are read. All others are skipped. */
export interface SkeletonFile {
  bones: BoneFile[];
  slots?: SlotFile[];
  skins?: { name: string; attachments?: Record<string, Record<string, RegionFile>> }[];
  /**
   * Keyed by the name that `readAnimation` looks up.
   */
  animations?: Record<string, AnimationFile>;
}

export interface BoneFile {
  name: string;
  parent?: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  shearX?: number;
  shearY?: number;
}

export interface SlotFile {
  name: string;
  bone: string;
  attachment?: string | null;
  /** RRGGBBAA */
  color?: string;
  /**
   * A missing value counts as "normal". Any value but "normal" and "additive" is listed by
   * `skippedMembers`.
   */
  blend?: string;
}

export interface RegionFile {
  path?: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  width: number;
  height: number;
  color?: string;
}

export interface AnimationFile {
  bones?: Record<string, Partial<Record<BoneKind, KeyFile[]>>>;
  slots?: Record<string, { attachment?: KeyFile[]; color?: KeyFile[] }>;
  drawOrder?: KeyFile[];
  events?: KeyFile[];
}

export type BoneKind = "rotate" | "translate" | "scale" | "shear";

export interface KeyFile {
  /**
   * Seconds; a missing time counts as 0. Keys have to ascend in time, because `findKey` searches
   * them by bisection.
   */
  time?: number;
  /**
   * Shapes the way from this key to the next. Missing means linear, and "stepped" holds this key's
   * value until the next key. A number is the time of the first control point, with `c2` its
   * value, `c3` and `c4` the time and value of the second; they default to 0, 1 and 1.
   */
  curve?: number | "stepped";
  c2?: number;
  c3?: number;
  c4?: number;
  /**
   * Degrees added to the setup rotation, 0 when missing.
   */
  angle?: number;
  /**
   * For scale a missing `x` or `y` counts as 1, for the other kinds as 0, so that it leaves the
   * setup value alone.
   */
  x?: number;
  y?: number;
  /**
   * In attachment keys null or a missing name empties the slot; in event keys it is the name of
   * the event.
   */
  name?: string | null;
  color?: string;
  /**
   * Places to move from the setup order, negative towards the back. A key without offsets restores
   * the setup order.
   */
  offsets?: { slot: string; offset: number }[];
}

const REGION = ["name", "type", "path", "x", "y", "rotation", "scaleX", "scaleY", "width", "height", "color"];
/**
 * Some names, such as "skeleton" and a bone's "length", are not declared in the interfaces above;
 * they stand here so that `skippedMembers` stays quiet about them.
 */
const KNOWN = {
  file: ["skeleton", "bones", "slots", "skins", "animations", "events"],
  bone: ["name", "parent", "x", "y", "rotation", "scaleX", "scaleY", "shearX", "shearY", "length", "color"],
  slot: ["name", "bone", "attachment", "color", "blend"],
  animation: ["bones", "slots", "drawOrder", "events"],
  boneLines: ["rotate", "translate", "scale", "shear"],
  slotLines: ["attachment", "color"],
};

/** The members that would change the picture if they were read, each once. */
export function skippedMembers(file: SkeletonFile): string[] {
  // A set, so that an unknown member found on ten bones gives one entry, "bones." and its name.
  const skipped = new Set<string>();
  const check = (record: object, known: string[], where: string) => {
    for (const key of Object.keys(record)) if (!known.includes(key)) skipped.add(where + key);
  };
  check(file, KNOWN.file, "");
  for (const bone of file.bones) check(bone, KNOWN.bone, "bones.");
  for (const slot of file.slots ?? []) {
    check(slot, KNOWN.slot, "slots.");
    if (!["normal", "additive"].includes(slot.blend ?? "normal")) skipped.add(`blend "${slot.blend}"`);
  }
  for (const skin of file.skins ?? []) {
    for (const regions of Object.values(skin.attachments ?? {})) {
      for (const region of Object.values(regions)) check(region, REGION, "attachment.");
    }
  }
  for (const animation of Object.values(file.animations ?? {})) {
    check(animation, KNOWN.animation, "animation.");
    for (const lines of Object.values(animation.bones ?? {})) check(lines, KNOWN.boneLines, "animation.bones.");
    for (const lines of Object.values(animation.slots ?? {})) check(lines, KNOWN.slotLines, "animation.slots.");
  }
  return [...skipped];
}
