import { type Label, Sprite, TouchBlocker } from "../../src/engine";
import type { Bind, Method, NodeAttributes } from "../../tools/assets/prefab";
import { Press } from "./Button";
import { Picture, Piece, piece } from "./Picture";
import { tone } from "./palette";
import { Text } from "./Text";

interface WindowProps {
  width?: number;
  height: number;
  /** Where the middle of the window lies, from the middle of the screen. */
  y?: number;
  title?: string;
  /** Width of the ribbon that bears the title. */
  titleWidth?: number;
  bindTitle?: Bind<Label>;
  /** Called by the cross. Without it there is none. */
  close?: Method;
}

/** The frame of a popup: `panel`, `title` across its upper edge and `btn_guanbi`. What it shows follows as siblings. */
export function Window({ width = 660, height, y = 0, title, titleWidth = 440, bindTitle, close }: WindowProps) {
  const top = y + height / 2;
  const titled = title !== undefined;
  return (
    <>
      <Piece of="panel" name="panel" y={y} width={width} height={height}>
        <TouchBlocker />
        {titled && <Piece of="title" name="ribbon" y={height / 2} width={titleWidth} height={96} />}
      </Piece>
      {titled && (
        <Text name="title" y={top + 2} face="title" size={42} spacing={6} on="ember" bind={bindTitle}>
          {title}
        </Text>
      )}
      {close && <CloseButton x={width / 2 - 24} y={top - 24} click={close} />}
    </>
  );
}

interface CloseProps extends NodeAttributes {
  click?: Method;
}

export function CloseButton({ click, ...node }: CloseProps) {
  return (
    <node name="btn_guanbi" width={88} height={88} {...node}>
      <Sprite frame={piece("close")} />
      <Press face="close" click={click} />
    </node>
  );
}

interface HeadingProps extends Omit<NodeAttributes, "children"> {
  width: number;
  children: string;
}

/** A line of brass words that opens a part of a screen, with a thin line to its end. `x` is its left edge. */
export function Heading({ width, children, ...node }: HeadingProps) {
  const words = widthOf(children, HEADING_SIZE) + 16;
  return (
    <node {...node}>
      <Text face="title" size={HEADING_SIZE} align="left" color={tone.brassLight}>
        {children}
      </Text>
      <Picture of="resources:kit/line" x={words} anchorX={0} width={width - words} height={2} />
    </node>
  );
}

const HEADING_SIZE = 26;

/** Ideographs are as wide as high, all else is about half of it. */
const widthOf = (text: string, size: number) =>
  [...text].reduce((width, sign) => width + (sign >= "\u2E80" ? size : size / 2), 0);
