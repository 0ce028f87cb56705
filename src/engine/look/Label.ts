import type { BitmapFont } from "../assets/pictures";
import type { Box } from "../layout/Box";
import { registerComponent } from "../registry";
import { watch } from "../watched";
import { TEXT, Text } from "./Text";
import type { TextBlock } from "./TextBlock";

export type Fit = "grow" | "wrap" | "shrink" | "clip";

/** A text in one look. */
export class Label extends Text {
  /** Drawn glyphs in their own size, in place of a face. */
  declare font: BitmapFont | null;
  /** "grow": the box follows the text; "wrap": its height does; "shrink" and "clip" keep to the box. */
  declare fit: Fit;

  override _giveSize(_box: Box): void {}

  protected override layOut(box: Box): TextBlock {
    return { runs: [], width: box._width, height: box._height };
  }
}

watch(Label, { font: null, fit: "grow" }, (label) => label._rewritten());

registerComponent("Label", Label, [...TEXT, "font", "fit"]);
