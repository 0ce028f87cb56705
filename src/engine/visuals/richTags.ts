/*
 * Reads tagged text from left to right and cuts it into pieces, one for each stretch of text in
 * one style and one for each picture. Literal text gathers in `written`, while a stack of complete
 * styles stands for the open tags, with the text's own style at the bottom. Before the style
 * changes, the gathered text becomes a piece in the style still on top.
 */
import type { SpriteFrame } from "../assets/pictures";
import { type Color, parseColor, WHITE } from "./Color";
import type { Piece } from "./lines";
import type { Outline } from "./TextBlock";

interface Style {
  size: number;
  color: Color | null;
  outline: Outline | null;
}

/**
 * The last choice takes a stray `<` or `&`, so no character is lost between tokens: "1 < 2" gives
 * "1 ", "<" and " 2".
 */
const TOKENS = /<[^<>]*>|&(?:amp|lt|gt);|[^<&]+|[<&]/g;
const ESCAPES: Record<string, string> = { "&amp;": "&", "&lt;": "<", "&gt;": ">", "<br/>": "\n" };
const COLOR = /^<color=(#\w+)>$/;
const SIZE = /^<size=(\d+(?:\.\d+)?)>$/;
const OUTLINE = /^<outline color=(#\w+) width=(\d+(?:\.\d+)?)>$/;
const IMAGE = /^<img src=([^\s<>]+) width=(\d+(?:\.\d+)?) height=(\d+(?:\.\d+)?)>$/;
const CLOSING = /^<\/(?:color|size|outline)>$/;

/**
 * Parses a text with tags. A closing tag ends the innermost open one, whatever its name, so tags may cross. Anything
 * that is not a known tag is shown literally.
 */
export function readTags(text: string, fontSize: number, images: Readonly<Record<string, SpriteFrame>>): Piece[] {
  const pieces: Piece[] = [];
  const open: Style[] = [{ size: fontSize, color: null, outline: null }];
  let written = "";

  const finish = (): void => {
    if (written !== "") pieces.push({ ...open.at(-1)!, text: written, image: null });
    written = "";
  };

  for (const token of text.match(TOKENS) ?? []) {
    const style = open.at(-1)!;
    const next = openedBy(token, style);
    const image = IMAGE.exec(token);
    if (next) {
      finish();
      open.push(next);
    } else if (CLOSING.test(token)) {
      finish();
      // The bottom style stays, so a closing tag too many vanishes without effect.
      if (open.length > 1) open.pop();
    } else if (image) {
      finish();
      const [, name, width, height] = image;
      // A name such as "constructor" must not find what the record inherits from
      // `Object.prototype`.
      const frame = Object.hasOwn(images, name!) ? images[name!]! : null;
      pieces.push({ ...style, color: WHITE, text: "", image: { frame, width: Number(width), height: Number(height) } });
    } else written += ESCAPES[token] ?? token;
  }
  finish();
  return pieces;
}

function openedBy(tag: string, style: Style): Style | null {
  const size = SIZE.exec(tag);
  if (size) return { ...style, size: Number(size[1]) };
  const color = parseColor(COLOR.exec(tag)?.[1] ?? "");
  if (color) return { ...style, color };
  const [, outlineColor = "", width] = OUTLINE.exec(tag) ?? [];
  const ink = parseColor(outlineColor);
  return ink && { ...style, outline: { color: ink, width: Number(width) } };
}
