import { BufferImageSource, ImageSource, type TextureSource } from "pixi.js";
import type { Texture } from "../assets/pictures";

/** A GPU texture, as quads refer to it. */
export class Sheet {
  /** Its slot in the texture set that used it last: a search looks there first. */
  slot = 0;

  constructor(readonly source: TextureSource) {}
}

const sheets = new WeakMap<Texture, Sheet>();

export function sheetOf(texture: Texture): Sheet {
  let sheet = sheets.get(texture);
  if (!sheet) {
    sheet = new Sheet(sourceOf(texture));
    sheets.set(texture, sheet);
  }
  return sheet;
}

function sourceOf(texture: Texture): TextureSource {
  const { width, height, source } = texture;
  const look = { autoGenerateMipmaps: true, scaleMode: "linear", mipmapFilter: "nearest" } as const;
  const isRaw = source instanceof Uint8Array || source instanceof Uint8ClampedArray;
  const made = isRaw
    ? new BufferImageSource({ ...look, resource: new Uint8Array(source), width, height, format: "rgba8unorm" })
    : new ImageSource({ ...look, resource: source as ImageBitmap });
  Object.defineProperty(made, "autoGarbageCollect", { get: () => !texture.resident, set() {} });
  // One mipmap level keeps small icons from shimmering and all others sharp. More would only blur the middle of
  // nine-slice pictures, which is often squeezed in one direction.
  Object.defineProperty(made, "mipLevelCount", { get: () => 2, set() {} });
  return made;
}

/** One white pixel, for everything that is plain colour. */
export const white = new Sheet(
  new BufferImageSource({ resource: new Uint8Array([255, 255, 255, 255]), width: 1, height: 1, format: "rgba8unorm" }),
);
