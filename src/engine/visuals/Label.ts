import type { BitmapFont } from "../assets/pictures";
import type { Box } from "../layout/Box";
import { registerComponent } from "../registry";
import { watch } from "../watched";
import { cutLine, heightOf, type Piece, placeLines, widthOf } from "./lines";
import { TEXT, Text } from "./Text";
import type { TextBlock } from "./TextBlock";

export type Fit = "grow" | "wrap" | "shrink" | "clip";

/** Set by the renderer; headless runs have no glyphs to prepare. */
export const glyphPreloader = { preload(_label: Label): void {} };

/** A text in one style. */
export class Label extends Text {
  /** A bitmap font, drawn at its own size in place of `font`. */
  declare bitmapFont: BitmapFont | null;
  /** "grow": the box follows the text; "wrap": its height does; "shrink" and "clip" keep to the box. */
  declare fit: Fit;

  /** Rasterises these characters in the label's style now, so that showing them later uploads no texture. */
  preloadGlyphs(characters: string): void {
    const { text } = this;
    this.text = characters;
    glyphPreloader.preload(this);
    this.text = text;
  }

  _refit(): void {
    this.box._wrapped = this.fit === "wrap" ? this : null;
    this._rewritten();
  }

  protected override pieces(): Piece[] {
    return [{ text: this.text, image: null, size: this.fontSize, color: null, outline: null }];
  }

  protected override longestLine(box: Box): number {
    return this.fit === "wrap" ? Math.max(1, box._width) : 0;
  }

  protected override resize(box: Box, width: number, height: number): void {
    if (this.fit === "grow") box._resize(width, height);
    if (this.fit === "wrap") box._resize(box._width, height);
  }

  protected override layOut(box: Box): TextBlock {
    if (this.fit === "shrink") return placeLines(this.lines, this, box, this.align, this.shrunkTo(box));
    if (this.fit !== "clip") return super.layOut(box);
    const room = Math.max(1, Math.floor(box._height / (heightOf(this.lines) / this.lines.length)));
    const lines = this.lines.slice(0, room).map((line) => cutLine(line, this, box._width));
    return placeLines(lines, this, box, this.align);
  }

  /** The leading above the first and below the last line may overflow the box. */
  private shrunkTo(box: Box): number {
    const { lines } = this;
    const width = widthOf(lines);
    const height = heightOf(lines) - lines[0]!.height + lines[0]!.size;
    return Math.min(1, width > 0 ? box._width / width : 1, box._height / height);
  }
}

watch(Label, { bitmapFont: null }, (label) => label._rewritten());
watch(Label, { fit: "grow" }, (label) => label._refit());

registerComponent("Label", Label, [...TEXT, "bitmapFont", "fit"]);
