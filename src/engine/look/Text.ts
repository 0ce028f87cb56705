import { Change, noteChange } from "../changes";
import { Box, type SizeSource } from "../layout/Box";
import { watch } from "../watched";
import type { Outline, TextBlock } from "./TextBlock";
import { TINTED, Tinted } from "./Tinted";
import type { Face } from "./textMeasure";

/** What `Label` and `RichText` have in common. */
export abstract class Text extends Tinted implements SizeSource {
  declare text: string;
  declare face: Face;
  declare fontSize: number;
  /** 0: 1.4 times the font size. */
  declare lineHeight: number;
  declare align: "left" | "center" | "right";
  declare outline: Outline | null;
  /** In ink, a little below the text. */
  declare shadow: boolean;
  /** Between the letters. */
  declare spacing: number;
  /** The stronger cut of the face "text". */
  declare bold: boolean;

  protected box!: Box;
  private laidOut: TextBlock | null = null;
  private laidFor = 0;

  override _attached(): void {
    this.box = this.node.need(Box);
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

  abstract _giveSize(box: Box): void;
  protected abstract layOut(box: Box): TextBlock;

  /** What is written, or how large, has changed. */
  _rewritten(): void {
    this.laidOut = null;
    this.box._expect(this);
    noteChange(this.node, Change.Look);
  }
}

watch<Text>(
  Text,
  { text: "", face: "text", fontSize: 20, lineHeight: 0, align: "center", spacing: 0, bold: false },
  (text) => text._rewritten(),
);
watch<Text>(Text, { outline: null, shadow: false }, (text) => noteChange(text.node, Change.Look));

/** Stored by every class of text. */
export const TEXT = [
  ...TINTED,
  "text",
  "face",
  "fontSize",
  "lineHeight",
  "align",
  "outline",
  "shadow",
  "spacing",
  "bold",
];
