import { DOMAdapter, TextureSource, type WebGLRenderer } from "pixi.js";
import { isColored } from "../visuals/graphemes";
import { packPoint } from "./Quads";
import { Sheet } from "./sheets";

const PAGE = 2048;
/** Beyond this many pages the glyph cache is cleared, which drops the glyphs of closed screens. */
const MOST_PAGES = 3;
const AIR = 2;

/** A rasterised grapheme. Sizes are in pixels, from the pen on the baseline, y up. */
export interface Glyph {
  readonly sheet: Sheet;
  readonly left: number;
  readonly bottom: number;
  readonly width: number;
  readonly height: number;
  /** UVs of the upper left and the lower right corner. */
  readonly start: number;
  readonly end: number;
  /** True for an emoji, which is not white. */
  readonly colored: boolean;
}

/** The glyphs of one font at one size, in white. With an outline they hold the outline's area, letter included. */
class GlyphSet {
  private readonly glyphs = new Map<string, Glyph | null>();
  private readonly advances = new Map<string, number>();

  constructor(
    private readonly owner: Glyphs,
    private readonly font: string,
    private readonly outline: number,
  ) {}

  /** Null for an invisible grapheme, such as a space. */
  glyph(grapheme: string): Glyph | null {
    let glyph = this.glyphs.get(grapheme);
    if (glyph === undefined) {
      glyph = this.owner.draw(this.font, this.outline, grapheme);
      this.glyphs.set(grapheme, glyph);
    }
    return glyph;
  }

  /** The pen's advance from one grapheme to the next, kerning included. */
  advance(grapheme: string, next: string): number {
    const pair = grapheme + next;
    let advance = this.advances.get(pair);
    if (advance === undefined) {
      advance = this.owner.width(this.font, pair) - (next === "" ? 0 : this.owner.width(this.font, next));
      this.advances.set(pair, advance);
    }
    return advance;
  }
}

interface Page {
  context: CanvasRenderingContext2D;
  sheet: Sheet;
  x: number;
  y: number;
  row: number;
  dirtyFrom: number;
  dirtyTo: number;
}

/**
 * The glyph cache: each grapheme is rasterised once per font, size and outline at screen resolution. Texts are quads
 * over these pages, so a changed number or colour rasterises nothing.
 */
export class Glyphs {
  /** Increases when the cache is cleared; texts painted before must be painted again. */
  age = 1;
  private sets = new Map<string, GlyphSet>();
  private pages: Page[] = [];
  private readonly ruler = newContext(1, 1);

  /** @param size and @param outline in pixels */
  set(template: string, size: number, outline: number): GlyphSet {
    const key = `${outline}|${size}|${template}`;
    let set = this.sets.get(key);
    if (!set) {
      set = new GlyphSet(this, template.replace("$", `${size}px`), outline);
      this.sets.set(key, set);
    }
    return set;
  }

  get crowded(): boolean {
    return this.pages.length > MOST_PAGES;
  }

  clear(): void {
    this.age++;
    this.sets = new Map();
    for (const page of this.pages) page.sheet.source.destroy();
    this.pages = [];
  }

  width(font: string, text: string): number {
    if (this.ruler.font !== font) this.ruler.font = font;
    return this.ruler.measureText(text).width;
  }

  draw(font: string, outline: number, grapheme: string): Glyph | null {
    const { ruler } = this;
    ruler.font = font;
    const metrics = ruler.measureText(grapheme);
    const left = Math.floor(-metrics.actualBoundingBoxLeft - outline) - 1;
    const right = Math.ceil(metrics.actualBoundingBoxRight + outline) + 1;
    const top = Math.ceil(metrics.actualBoundingBoxAscent + outline) + 1;
    const bottom = Math.floor(-metrics.actualBoundingBoxDescent - outline) - 1;
    const width = right - left;
    const height = top - bottom;
    if (metrics.actualBoundingBoxRight + metrics.actualBoundingBoxLeft <= 0 || width > PAGE || height > PAGE)
      return null;
    const page = this.room(width, height);
    const { context, x, y } = page;
    context.font = font;
    if (outline > 0) {
      context.lineWidth = outline * 2;
      context.strokeText(grapheme, x - left, y + top);
    }
    context.fillText(grapheme, x - left, y + top);
    page.x += width + AIR;
    page.row = Math.max(page.row, height + AIR);
    page.dirtyFrom = Math.min(page.dirtyFrom, y);
    page.dirtyTo = Math.max(page.dirtyTo, y + height);
    const start = packPoint(x / PAGE, y / PAGE);
    const end = packPoint((x + width) / PAGE, (y + height) / PAGE);
    return { sheet: page.sheet, left, bottom, width, height, start, end, colored: isColored(grapheme) };
  }

  /** Uploads new glyphs to the GPU. */
  upload(renderer: WebGLRenderer): void {
    for (let i = 0; i < this.pages.length; i++) {
      const page = this.pages[i]!;
      if (page.dirtyTo <= page.dirtyFrom) continue;
      const { gl } = renderer;
      renderer.texture.bindSource(page.sheet.source, 0);
      renderer.texture.getGlSource(page.sheet.source);
      const { dirtyFrom: top, dirtyTo } = page;
      // Activates the unit that `bindSource` leaves alone when the page is already bound there.
      gl.activeTexture(gl.TEXTURE0);
      gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
      gl.pixelStorei(gl.UNPACK_SKIP_ROWS, top);
      gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, top, PAGE, dirtyTo - top, gl.RGBA, gl.UNSIGNED_BYTE, page.context.canvas);
      gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0);
      page.dirtyFrom = PAGE;
      page.dirtyTo = 0;
    }
  }

  private room(width: number, height: number): Page {
    let page = this.pages.at(-1);
    if (page && page.x + width > PAGE) {
      page.x = 0;
      page.y += page.row;
      page.row = 0;
    }
    if (!page || page.y + height > PAGE) {
      const context = newContext(PAGE, PAGE);
      // Allocated empty on the GPU too, so that only the drawn regions need uploading.
      const source = new TextureSource({ width: PAGE, height: PAGE, scaleMode: "linear" });
      page = { context, sheet: new Sheet(source), x: 0, y: 0, row: 0, dirtyFrom: PAGE, dirtyTo: 0 };
      this.pages.push(page);
    }
    return page;
  }
}

function newContext(width: number, height: number): CanvasRenderingContext2D {
  const canvas = DOMAdapter.get().createCanvas(width, height) as HTMLCanvasElement;
  // A CPU-backed canvas, which uploads without waiting for the GPU.
  const context = canvas.getContext("2d", { willReadFrequently: true })!;
  context.fillStyle = "#fff";
  context.strokeStyle = "#fff";
  context.lineJoin = "round";
  context.textBaseline = "alphabetic";
  return context;
}
