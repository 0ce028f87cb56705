import { type Label, Sprite } from "#engine";
import { ClickVibrateType, QoButton } from "#framework";
import { type Bind, type Children, fields, type Method, type NodeAttributes } from "#prefab";
import { piece } from "./Picture";
import { type Backdrop, Text } from "./Text";

const button = fields(QoButton);

export interface ButtonProps extends Omit<NodeAttributes, "children"> {
  /** The method that a click calls. */
  click?: Method;
  /** For the few buttons that fight, draw or upgrade. */
  vibrates?: boolean;
  /** Its caption text, or a `Caption` and any other children. */
  children?: Children | string;
}

interface Look {
  skin: string;
  backdrop: Backdrop;
}

const LOOKS = {
  main: { skin: "btn-main", backdrop: "ember" },
  side: { skin: "btn-side", backdrop: "steel" },
  gold: { skin: "btn-gold", backdrop: "gold" },
  start: { skin: "btn-start", backdrop: "ember" },
} satisfies Record<string, Look>;

/** Ember: the one thing that the player should do in this view. There is only one of them. */
export const MainButton = (props: ButtonProps) => makeButton(LOOKS.main, props);

/** Steel: everything else that can be done. */
export const SideButton = (props: ButtonProps) => makeButton(LOOKS.side, props);

/** Gold: claims a reward. */
export const GoldButton = (props: ButtonProps) => makeButton(LOOKS.gold, props);

function makeButton({ skin, backdrop }: Look, { click, vibrates, children, ...node }: ButtonProps) {
  const { height = 88 } = node;
  const size = height >= 100 ? 40 : height >= 80 ? 32 : 28;
  return (
    <node width={200} height={height} {...node}>
      <Sprite frame={piece(skin)} mode="sliced" />
      <Press skin={skin} click={click} vibrates={vibrates} />
      {typeof children === "string" ? (
        <Caption on={backdrop} size={size}>
          {children}
        </Caption>
      ) : (
        children
      )}
    </node>
  );
}

/** The button that starts a fight, with a second line such as the stage. */
export function StartButton({ click, vibrates = true, children, ...node }: ButtonProps) {
  const { skin, backdrop } = LOOKS.start;
  return (
    <node width={420} height={132} {...node}>
      <Sprite frame={piece(skin)} />
      <Press skin={skin} click={click} vibrates={vibrates} />
      {typeof children === "string" ? (
        <Caption on={backdrop} size={50} spacing={6} y={2}>
          {children}
        </Caption>
      ) : (
        children
      )}
    </node>
  );
}

interface CaptionProps {
  name?: string;
  on?: Backdrop;
  size?: number;
  spacing?: number;
  x?: number;
  y?: number;
  width?: number;
  height?: number;
  active?: boolean;
  bind?: Bind<Label>;
  children?: string;
}

/** The caption of a button; it sinks while the button is pressed. */
export function Caption({ name = "Label", on = "ember", size = 32, spacing = 2, children, ...more }: CaptionProps) {
  return (
    <Text name={name} on={on} size={size} spacing={spacing} font="title" bindNode={button.caption} {...more}>
      {children}
    </Text>
  );
}

interface PressProps {
  /** Name of the picture whose "-down" shows while pressed. */
  skin?: string;
  click?: Method;
  vibrates?: boolean;
}

/** What makes a node a button of the kit, for buttons with a picture of their own. */
export function Press({ skin, click, vibrates }: PressProps) {
  return (
    <QoButton
      press={0.96}
      pressed={skin ? piece(`${skin}-down`) : undefined}
      disabled={skin && skin !== "btn-start" ? piece("btn-off") : undefined}
      handlers={click}
      vibrateType={vibrates ? ClickVibrateType.Short : undefined}
    />
  );
}
