import type { SpriteFrame } from "../assets/pictures";
import { registerComponent } from "../registry";
import { watch } from "../watched";
import type { Piece } from "./lines";
import { readTags } from "./richTags";
import { TEXT, Text } from "./Text";

/**
 * A text with tags: `<color=#FF7272>`, `<size=28>`, `<outline color=#000000 width=2>`, each with a closing one,
 * `<img src=name width=40 height=40>` and `<br/>`. `&amp;`, `&lt;` and `&gt;` are unescaped.
 */
export class RichText extends Text {
  /** 0: lines break only where the text says so. */
  declare maxWidth: number;
  /** By the names that `<img>` uses. Write a new record to change them. */
  declare images: Readonly<Record<string, SpriteFrame>>;
  readonly bitmapFont = null;

  protected override pieces(): Piece[] {
    return readTags(this.text, this.fontSize, this.images);
  }

  protected override longestLine(): number {
    return this.maxWidth;
  }
}

watch(RichText, { maxWidth: 0, images: {} }, (text) => text._rewritten());

registerComponent("RichText", RichText, [...TEXT, "maxWidth", "images"]);
