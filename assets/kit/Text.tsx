import { type Color, type FontRole, type GameNode, Label, RichText } from "#engine";
import type { Bind, NodeAttributes } from "#prefab";
import { colors, outlineOn } from "./palette";

/** The background decides a text's outline. On plates and panels it needs none. */
export type Backdrop = "plate" | "scenery" | "ember" | "steel" | "gold";

interface Look extends Omit<NodeAttributes, "bind" | "children"> {
  /** Body 24, names 24 to 32, notices 22: nothing is smaller. */
  size?: number;
  color?: Color;
  /** "text" for body text, "title" for titles and buttons, "count" for numbers. */
  font?: FontRole;
  /** For names and labels, not for body text. */
  bold?: boolean;
  on?: Backdrop;
  align?: "left" | "center" | "right";
  lineHeight?: number;
  spacing?: number;
  /** Fills a field that holds the node, not the text. */
  bindNode?: Bind<GameNode>;
}

interface TextProps extends Look {
  bind?: Bind<Label>;
  children?: string | number | readonly (string | number)[];
}

/**
 * A line of text that grows from its `x`: to the right with `align` "left". With a `width` it breaks into lines, with
 * `width` and `height` it shrinks until it fits.
 */
export function Text({ bind, children = "", ...look }: TextProps) {
  const { width, height } = look;
  const fit = width === undefined ? "grow" : height === undefined ? "wrap" : "shrink";
  return (
    <node {...placeOf(look)}>
      <Label {...lookOf(look)} fit={fit} bind={bind}>
        {children}
      </Label>
    </node>
  );
}

interface RichProps extends Omit<Look, "width"> {
  bind?: Bind<RichText>;
  /** Longer lines break. */
  maxWidth?: number;
  /** With tags, hence in quotes: `{"<color=#FF7272>12</color>"}`. */
  children?: string;
}

/** A text with tags for colours, sizes and pictures. */
export function Rich({ bind, children = "", maxWidth = 0, ...look }: RichProps) {
  return (
    <node {...placeOf(look)}>
      <RichText {...lookOf(look)} maxWidth={maxWidth} text={children} bind={bind} />
    </node>
  );
}

const ANCHORS = { left: 0, center: 0.5, right: 1 };

function placeOf(look: Look): NodeAttributes {
  const { size, color, font, bold, on, align = "center", lineHeight, spacing, bindNode, ...place } = look;
  return { anchorX: ANCHORS[align], ...place, bind: bindNode };
}

function lookOf({ size = 24, color, font = "text", bold, on = "plate", align, lineHeight, spacing }: Look) {
  return {
    fontSize: size,
    color: color ?? (on === "gold" ? colors.umber : colors.bone),
    font,
    bold,
    align,
    lineHeight,
    spacing,
    outline: on === "plate" || on === "gold" ? undefined : outlineOn[on],
    shadow: on === "scenery" || undefined,
  };
}

/** An estimated text width for placing things beside it: ideographs are square, all else about half as wide. */
export const textWidth = (text: string, size: number): number =>
  [...text].reduce((width, character) => width + (character >= "\u2E80" ? size : size / 2), 0);
