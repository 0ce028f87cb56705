import type { BitmapFont } from "../assets/pictures";
import { Box, type SizeSource } from "../layout/Box";
import { watch } from "../watched";
import { breakLines, heightOf, type Line, type Piece, placeLines, type Script, widthOf } from "./lines";
import type { Outline, TextBlock } from "./TextBlock";
import { TINTED, Tinted } from "./Tinted";
import type { FontRole } from "./textMeasure";

/** What `Label` and `RichText` have in common. */
export abstract class Text extends Tinted implements SizeSource, Script {
  declare text: string;
  declare font: FontRole;
  declare fontSize: number;
  /** 0: 1.4 times the font size. */
  declare lineHeight: number;
  declare align: "left" | "center" | "right";
  declare outline: Outline | null;
  /** A dark drop shadow. */
  declare shadow: boolean;
  /** Letter spacing. */
  declare spacing: number;
  /** The bold weight of the font role "text". */
  declare bold: boolean;
  abstract readonly bitmapFont: BitmapFont | null;

  protected box!: Box;
  protected lines: Line[] = [];
  private laidOut: TextBlock | null = null;
  private laidFor = 0;

  override _attached(): void {
    this.box = this.node.ensureComponent(Box);
    this.box._expect(this);
  }

  /** What is to be drawn. It stays the same object until it changes. */
  get block(): TextBlock {
    this.box._settle();
    if (this.laidOut === null || this.laidFor !== this.box._version) {
      this.laidOut = this.layOut(this.box);
      this.laidFor = this.box._version;
    }
    return this.laidOut;
  }

  _giveSize(box: Box): void {
    this.lines = breakLines(this.pieces(), this, this.longestLine(box));
    if (!this.yields()) this.resize(box, widthOf(this.lines), heightOf(this.lines));
  }

  /** The content or its size has changed, so the text needs a new layout. */
  _rewritten(): void {
    this.box._expect(this);
    this._redressed();
  }

  /** The appearance has changed, but not the size. */
  _redressed(): void {
    this.laidOut = null;
    this._redraw();
  }

  protected abstract pieces(): Piece[];
  /** 0: any length. */
  protected abstract longestLine(box: Box): number;

  protected resize(box: Box, width: number, height: number): void {
    box._resize(width, height);
  }

  protected layOut(box: Box): TextBlock {
    return placeLines(this.lines, this, box, this.align);
  }

  /** With two texts on one node, an empty one lets the other size the box. */
  private yields(): boolean {
    if (this.text !== "") return false;
    return this.node._components.some((other) => other !== this && other instanceof Text && other.text !== "");
  }
}

watch<Text>(
  Text,
  { text: "", font: "text", fontSize: 20, lineHeight: 0, align: "center", spacing: 0, bold: false },
  (text) => text._rewritten(),
);
watch<Text>(Text, { outline: null, shadow: false }, (text) => text._redressed());

/** Stored by every class of text. */
export const TEXT = [
  ...TINTED,
  "text",
  "font",
  "fontSize",
  "lineHeight",
  "align",
  "outline",
  "shadow",
  "spacing",
  "bold",
] as const;
