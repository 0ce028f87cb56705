/** A decoded picture file or an atlas page. Its GPU texture is private to the renderer. */
export class Texture {
  /** Stays on the GPU while it is not drawn. For pages of many pictures, any of which may be needed within a frame. */
  resident = false;

  /**
   * @param width in pixels
   * @param height in pixels
   * @param source what the platform decoded (an `ImageBitmap`, RGBA bytes), or null where nothing is drawn
   */
  constructor(
    readonly width: number,
    readonly height: number,
    readonly source: unknown,
  ) {}

  static fromPixels(width: number, height: number, rgba: Uint8Array): Texture {
    return new Texture(width, height, rgba);
  }

  /** Has the texture uploaded to the GPU, for the first time or after it was evicted. */
  makeResident(): void {
    if (this.resident) return;
    this.resident = true;
    pictures.onDecoded(this);
  }
}

/** Called with each newly decoded picture. The renderer uploads it at once, so that no frame waits for it. */
export const pictures = { onDecoded: (_texture: Texture): void => {} };

/** Insets of a nine-slice picture in design units: top, right, bottom, left. */
export type Slices = readonly [number, number, number, number];

/** The part of a texture in pixels, from its top left corner. */
export interface Region {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** A picture as prefabs and game code see it. */
export class SpriteFrame {
  constructor(
    readonly name: string,
    /** In design units, whatever the resolution of the texture. */
    readonly width: number,
    readonly height: number,
    readonly texture: Texture,
    readonly region: Region,
    readonly slices: Slices | null = null,
  ) {}

  static fromTexture(texture: Texture): SpriteFrame {
    const { width, height } = texture;
    return new SpriteFrame("", width, height, texture, { x: 0, y: 0, width, height });
  }
}

export interface Glyph {
  readonly frame: SpriteFrame;
  readonly advance: number;
}

/** A bitmap font, for numbers. */
export class BitmapFont {
  constructor(
    readonly name: string,
    readonly lineHeight: number,
    readonly glyphs: ReadonlyMap<string, Glyph>,
  ) {}
}
