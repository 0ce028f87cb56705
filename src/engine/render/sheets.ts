import { BufferImageSource, ImageSource, type TextureSource } from "pixi.js";
import type { Texture } from "../assets/pictures";

/** A texture on the graphics card, as quads name it. */
export class Sheet {
  /** The batch that this sheet was last put into, and its place there. Only valid while batches are being made. */
  batch = -1;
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
  // Smaller copies keep icons calm that are drawn at half their size; the nearest one keeps all others sharp.
  const look = { autoGenerateMipmaps: true, scaleMode: "linear", mipmapFilter: "nearest" } as const;
  if (source instanceof Uint8Array || source instanceof Uint8ClampedArray) {
    const resource = new Uint8Array(source.buffer, source.byteOffset, source.byteLength);
    return new BufferImageSource({
      ...look,
      resource,
      width,
      height,
      format: "rgba8unorm",
      alphaMode: "premultiply-alpha-on-upload",
    });
  }
  return new ImageSource({ ...look, resource: source as ImageBitmap, alphaMode: "premultiply-alpha-on-upload" });
}

/** One white point, for everything that is plain colour. */
export const white = new Sheet(
  new BufferImageSource({ resource: new Uint8Array([255, 255, 255, 255]), width: 1, height: 1, format: "rgba8unorm" }),
);
