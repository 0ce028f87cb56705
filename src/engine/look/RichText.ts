import type { SpriteFrame } from "../assets/pictures";
import type { Box } from "../layout/Box";
import { registerComponent } from "../registry";
import { watch } from "../watched";
import { TEXT, Text } from "./Text";
import type { TextBlock } from "./TextBlock";

/** A text with tags for colours, sizes, outlines and pictures. */
export class RichText extends Text {
  /** 0: lines break only where the text says so. */
  declare maxWidth: number;
  /** By the names that `<img>` uses. Write a new record to change them. */
  declare images: Readonly<Record<string, SpriteFrame>>;

  override _giveSize(_box: Box): void {}

  protected override layOut(box: Box): TextBlock {
    return { runs: [], width: box._width, height: box._height };
  }
}

watch(RichText, { maxWidth: 0, images: {} }, (text) => text._rewritten());

registerComponent("RichText", RichText, [...TEXT, "maxWidth", "images"]);
