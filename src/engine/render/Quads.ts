import type { Sheet } from "./sheets";

/** The 32-bit words of a vertex: x, y, UV (two 16-bit values), colour, effects (sheet, grey, flash, additive). */
export const WORDS = 5;
const CORNERS = 4;

/** A colour as the vertices hold it, alpha not multiplied in. Channels from 0 to 255, fractions kept until here. */
export function packColor(r: number, g: number, b: number, a: number): number {
  return (byte(r) | (byte(g) << 8) | (byte(b) << 16) | (byte(a) << 24)) >>> 0;
}

function byte(value: number): number {
  return value <= 0 ? 0 : value >= 255 ? 255 : (value + 0.5) | 0;
}

/** Packs texture coordinates from 0 to 1. */
export function packPoint(u: number, v: number): number {
  return (ratio(u) | (ratio(v) << 16)) >>> 0;
}

function ratio(value: number): number {
  return value <= 0 ? 0 : value >= 1 ? 65535 : (value * 65535 + 0.5) | 0;
}

/** What one node draws: quads in the node's own units, in drawing order. Refilled when its appearance changes. */
export class Quads {
  count = 0;
  floats = new Float32Array(CORNERS * WORDS);
  words = new Uint32Array(this.floats.buffer);
  readonly sheets: Sheet[] = [];

  /** True when the number of quads changes often. */
  elastic = false;
  /** The generation of the glyph cache that was used, 0 for none. */
  age = 0;

  /** For the quads that follow. */
  color = 0xffffffff;
  /** Amounts from 0 to 255 of grey, white flash and additive blending, for the quads that follow. */
  look = 0;

  clear(): void {
    this.count = 0;
    this.color = 0xffffffff;
    this.look = 0;
    this.age = 0;
  }

  setLook(grey: number, flash: number, additive: boolean): void {
    this.look = ((byte(grey * 255) << 8) | (byte(flash * 255) << 16) | (additive ? 0xff000000 : 0)) >>> 0;
  }

  /** Begins a quad; four calls of `corner` must follow. */
  begin(sheet: Sheet): void {
    this.sheets[this.count++] = sheet;
    const needed = this.count * CORNERS * WORDS;
    if (needed > this.floats.length) this.grow(needed);
    this.at = needed - CORNERS * WORDS;
  }

  private at = 0;

  corner(x: number, y: number, point: number): void {
    const { at, floats, words } = this;
    floats[at] = x;
    floats[at + 1] = y;
    words[at + 2] = point;
    words[at + 3] = this.color;
    words[at + 4] = this.look;
    this.at = at + WORDS;
  }

  /** An axis-aligned quad with the UVs of its upper left and its lower right corner. */
  picture(sheet: Sheet, left: number, bottom: number, right: number, top: number, start: number, end: number): void {
    this.begin(sheet);
    this.corner(left, top, start);
    this.corner(right, top, ((end & 0xffff) | (start & 0xffff0000)) >>> 0);
    this.corner(right, bottom, end);
    this.corner(left, bottom, ((start & 0xffff) | (end & 0xffff0000)) >>> 0);
  }

  private grow(needed: number): void {
    const floats = new Float32Array(Math.max(needed, this.floats.length * 2));
    floats.set(this.floats);
    this.floats = floats;
    this.words = new Uint32Array(floats.buffer);
  }
}
