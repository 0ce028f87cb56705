import { type Label, Sprite, TouchBlocker } from "#engine";
import type { Bind, Method, NodeAttributes } from "#prefab";
import { Press } from "./Button";
import { KitSprite, Picture, piece } from "./Picture";
import { colors } from "./palette";
import { Text, textWidth } from "./Text";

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
      <KitSprite of="panel" name="panel" y={y} width={width} height={height}>
        <TouchBlocker />
        {titled && <KitSprite of="title" name="ribbon" y={height / 2} width={titleWidth} height={96} />}
      </KitSprite>
      {titled && (
        <Text name="title" y={top + 2} font="title" size={42} spacing={6} on="ember" bind={bindTitle}>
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
      <Press skin="close" click={click} />
    </node>
  );
}

interface HeadingProps extends Omit<NodeAttributes, "children"> {
  width: number;
  children: string;
}

/** A brass section heading, followed by a thin rule. `x` is its left edge. */
export function Heading({ width, children, ...node }: HeadingProps) {
  const words = textWidth(children, HEADING_SIZE) + 16;
  return (
    <node {...node}>
      <Text font="title" size={HEADING_SIZE} align="left" color={colors.brassLight}>
        {children}
      </Text>
      <Picture of="resources:kit/line" x={words} anchorX={0} width={width - words} height={2} />
    </node>
  );
}

/** A centred heading between two thin rules. */
export function Divider({ width, bind, children, ...node }: Omit<HeadingProps, "bind"> & { bind?: Bind<Label> }) {
  const gap = textWidth(children, HEADING_SIZE) / 2 + 20;
  const rule = { of: "resources:kit/line", anchorX: 0, width: width / 2 - gap, height: 2 };
  return (
    <node name="divider" {...node}>
      <Picture name="left" {...rule} x={-gap} scaleX={-1} />
      <Text bind={bind} font="title" size={HEADING_SIZE} color={colors.brassLight}>
        {children}
      </Text>
      <Picture name="right" {...rule} x={gap} />
    </node>
  );
}

const HEADING_SIZE = 26;
