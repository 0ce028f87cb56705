import type { SpriteFrame } from "../assets/pictures";
import type { RegionFile, SkeletonFile } from "./SkeletonFile";

/** Offsets of a bone's values in a pose. */
export const BONE = { x: 0, y: 1, rotation: 2, scaleX: 3, scaleY: 4, shearX: 5, shearY: 6, size: 7 } as const;

const RADIANS = Math.PI / 180;

/** A picture that a slot can show, and where it lies on the slot's bone. */
export interface Region {
  readonly frame: SpriteFrame;
  /** From the picture, (0, 0) to (1, 1), to the bone: a, b, c, d, x, y. */
  readonly matrix: Float32Array;
  /** Red, green, blue, alpha; null for white. */
  readonly color: Float32Array | null;
}

/** Regions of one skin: slot, then name of the attachment. */
type Skin = Map<string, Region>[];

/** The parsed skeleton: bones, slots and skins in their setup pose. */
export class Rig {
  readonly boneNames: string[];
  readonly parents: Int16Array;
  readonly bones: Float32Array;

  readonly slotNames: string[];
  readonly slotBones: Uint16Array;
  readonly attachments: (string | null)[];
  readonly colors: Float32Array;
  readonly additive: Uint8Array;
  readonly skins = new Map<string, Skin>();
  readonly defaultSkin: Skin;

  constructor(
    readonly file: SkeletonFile,
    frames: ReadonlyMap<string, SpriteFrame>,
  ) {
    const { bones, slots = [], skins = [] } = file;
    this.boneNames = bones.map(({ name }) => name);
    this.parents = Int16Array.from(bones, ({ parent }) => (parent === undefined ? -1 : this.boneNames.indexOf(parent)));
    this.bones = Float32Array.from(
      bones.flatMap(({ x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0 }) => [
        x,
        y,
        rotation,
        scaleX,
        scaleY,
        shearX,
        shearY,
      ]),
    );
    this.slotNames = slots.map(({ name }) => name);
    this.slotBones = Uint16Array.from(slots, ({ bone }) => this.boneNames.indexOf(bone));
    this.attachments = slots.map(({ attachment }) => attachment ?? null);
    this.colors = Float32Array.from(slots.flatMap(({ color }) => colorNumbers(color)));
    this.additive = Uint8Array.from(slots, ({ blend }) => (blend === "additive" ? 1 : 0));
    for (const { name, attachments = {} } of skins) {
      const skin = this.slotNames.map((slot) => readRegions(attachments[slot] ?? {}, frames));
      this.skins.set(name, skin);
    }
    this.defaultSkin = this.skins.get("default") ?? this.slotNames.map(() => new Map());
  }

  /** Hot. Looks in the chosen skin, then in the default skin. */
  region(skin: Skin, slot: number, attachment: string): Region | undefined {
    return skin[slot]!.get(attachment) ?? this.defaultSkin[slot]!.get(attachment);
  }
}

function readRegions(files: Record<string, RegionFile>, frames: ReadonlyMap<string, SpriteFrame>): Map<string, Region> {
  const regions = new Map<string, Region>();
  for (const [name, file] of Object.entries(files)) {
    const frame = frames.get(file.path ?? name);
    if (frame)
      regions.set(name, {
        frame,
        matrix: matrixOf(file),
        color: file.color ? Float32Array.from(colorNumbers(file.color)) : null,
      });
  }
  return regions;
}

function matrixOf({ x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, width, height }: RegionFile): Float32Array {
  const cos = Math.cos(rotation * RADIANS);
  const sin = Math.sin(rotation * RADIANS);
  const a = cos * scaleX * width;
  const b = sin * scaleX * width;
  const c = -sin * scaleY * height;
  const d = cos * scaleY * height;
  return Float32Array.of(a, b, c, d, x - (a + c) / 2, y - (b + d) / 2);
}

/** "RRGGBBAA" as four numbers up to 255; alpha may be missing. */
export function colorNumbers(color = "FFFFFFFF"): number[] {
  const digits = color.padEnd(8, "F");
  return [0, 2, 4, 6].map((at) => Number.parseInt(digits.slice(at, at + 2), 16));
}
