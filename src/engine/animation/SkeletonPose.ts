/*
 * Holds what animation changes in a skeleton and turns it into quads for the renderer. `begin`
 * copies the rig's setup values in, timelines then write into the public lists, and `paint` reads
 * the result, so a change made after `paint` shows only at the next one. `paint` first chains the
 * bone matrices and then fills the reused picture slot by slot. Attachments outlast `begin`: a
 * slot keeps what it was last given until something else is written.
 */
import type { SpriteFrame } from "../assets/pictures";
import { BONE, type Region, type Rig } from "./Rig";
import { SkeletonPicture } from "./SkeletonPicture";

const RADIANS = Math.PI / 180;
const MATRIX = 6;

/** The current pose of one skeleton: bone transforms, and the colours, order and attachments of its slots. */
export class SkeletonPose {
  /**
   * `BONE.size` numbers for each bone, relative to its parent. Timelines change them in place.
   */
  readonly bones: Float32Array;
  readonly colors: Float32Array;
  /**
   * Slot indices from back to front; a position in this list is not a slot index.
   */
  readonly order: Uint16Array;
  readonly attachments: (string | null)[];
  readonly picture: SkeletonPicture;
  /** The animation time. A field, to avoid boxing a double per call. */
  time = 0;

  /**
   * World matrices by bone, valid only after `placeBones`.
   */
  private readonly matrices: Float32Array;
  private readonly setupOrder: Uint16Array;
  private skin: Map<string, Region>[];

  constructor(readonly rig: Rig) {
    const slots = rig.slotNames.length;
    // Copies, so that posing one skeleton leaves the setup values in the rig intact.
    this.bones = rig.bones.slice();
    this.colors = rig.colors.slice();
    this.setupOrder = Uint16Array.from({ length: slots }, (_, slot) => slot);
    this.order = this.setupOrder.slice();
    this.attachments = [...rig.attachments];
    this.matrices = new Float32Array(rig.boneNames.length * MATRIX);
    this.skin = rig.defaultSkin;
    this.picture = new SkeletonPicture(slots);
  }

  setSkin(name: string): void {
    const skin = this.rig.skins.get(name);
    // "default" is accepted even if the file has no skin of that name. Any other unknown name
    // throws before the current skin changes.
    if (!skin && name !== "default") throw new Error(`There is no skin "${name}"`);
    this.skin = skin ?? this.rig.defaultSkin;
  }

  has(slot: number, attachment: string): boolean {
    return this.rig.region(this.skin, slot, attachment) !== undefined;
  }

  /** Hot. Resets everything but the attachments to the setup pose. */
  begin(): void {
    this.bones.set(this.rig.bones);
    this.colors.set(this.rig.colors);
    this.order.set(this.setupOrder);
  }

  boneToSetup(index: number): void {
    const at = index * BONE.size;
    for (let i = at; i < at + BONE.size; i++) this.bones[i] = this.rig.bones[i]!;
  }

  /**
   * Unlike `begin`, this restores the attachment too, but not the slot's place in the order.
   */
  slotToSetup(index: number): void {
    this.attachments[index] = this.rig.attachments[index]!;
    for (let i = index * 4; i < index * 4 + 4; i++) this.colors[i] = this.rig.colors[i]!;
  }

  /** Hot. Computes the world transforms and the quads from the pose. */
  paint(): void {
    this.placeBones();
    const { rig, skin, order, attachments, picture, matrices, colors } = this;
    let count = 0;
    for (let i = 0; i < order.length; i++) {
      const slot = order[i]!;
      const attachment = attachments[slot];
      if (attachment === null || attachment === undefined) continue;
      const region = rig.region(skin, slot, attachment);
      // An attachment that the skin lacks and a slot with alpha 0 give no quad. As `count` then
      // stands still, the quads stay without gaps.
      if (region === undefined || colors[slot * 4 + 3] === 0) continue;
      (picture.frames as SpriteFrame[])[count] = region.frame;
      picture.additive[count] = rig.additive[slot]!;
      // The region's matrix goes in first, the bone's after it, so the picture is placed within
      // the bone and then moves with it.
      multiply(matrices, rig.slotBones[slot]! * MATRIX, region.matrix, picture.matrices, count * MATRIX);
      tint(colors, slot * 4, region.color, picture.colors, count * 4);
      count++;
    }
    picture.count = count;
  }

  /** Parents stand before their children in the list. */
  private placeBones(): void {
    const { bones, matrices } = this;
    const { parents } = this.rig;
    for (let bone = 0; bone < parents.length; bone++) {
      const from = bone * BONE.size;
      const rotation = bones[from + BONE.rotation]!;
      // Shear turns each axis on its own. With equal shears the angles match, and the sine and
      // cosine below are reused.
      const toX = (rotation + bones[from + BONE.shearX]!) * RADIANS;
      const toY = (rotation + bones[from + BONE.shearY]!) * RADIANS;
      const scaleX = bones[from + BONE.scaleX]!;
      const scaleY = bones[from + BONE.scaleY]!;
      const cos = Math.cos(toX);
      const sin = Math.sin(toX);
      local[0] = cos * scaleX;
      local[1] = sin * scaleX;
      // The y axis lies a quarter turn ahead of the x axis, hence minus sine and cosine. At
      // rotation 90 and `scaleY` 2 it becomes (-2, 0).
      local[2] = -(toX === toY ? sin : Math.sin(toY)) * scaleY;
      local[3] = (toX === toY ? cos : Math.cos(toY)) * scaleY;
      local[4] = bones[from]!;
      local[5] = bones[from + 1]!;
      const parent = parents[bone]!;
      // A negative parent marks a root, whose local matrix is already its world matrix. The other
      // case reads the parent's matrix, which must be finished by now.
      if (parent < 0) matrices.set(local, bone * MATRIX);
      else multiply(matrices, parent * MATRIX, local, matrices, bone * MATRIX);
    }
  }
}

/**
 * Scratch space shared by all poses, overwritten for each bone, so that no array is allocated per
 * frame.
 */
const local = new Float32Array(MATRIX);

/**
 * Writes the matrix that applies `inner` first and `outer` second. `out` may be the same array as
 * `outer`, as in `placeBones`, provided that the two ranges of six do not overlap.
 */
function multiply(outer: Float32Array, o: number, inner: Float32Array, out: Float32Array, at: number): void {
  const a = outer[o]!;
  const b = outer[o + 1]!;
  const c = outer[o + 2]!;
  const d = outer[o + 3]!;
  out[at] = a * inner[0]! + c * inner[1]!;
  out[at + 1] = b * inner[0]! + d * inner[1]!;
  out[at + 2] = a * inner[2]! + c * inner[3]!;
  out[at + 3] = b * inner[2]! + d * inner[3]!;
  out[at + 4] = a * inner[4]! + c * inner[5]! + outer[o + 4]!;
  out[at + 5] = b * inner[4]! + d * inner[5]! + outer[o + 5]!;
}

/**
 * Multiplies two colours of 0 to 255 and stays in that range: 204 and 128 give 204 * 128 / 255 =
 * 102.4. Null leaves the slot's colour as it is.
 */
function tint(colors: Float32Array, from: number, color: Float32Array | null, out: Float32Array, at: number): void {
  for (let i = 0; i < 4; i++) out[at + i] = color === null ? colors[from + i]! : (colors[from + i]! * color[i]!) / 255;
}
