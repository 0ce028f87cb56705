import type { Label } from "#engine";
import type { Bind, Method, NodeAttributes } from "#prefab";
import { Press } from "./Button";
import { KitSprite, Picture } from "./Picture";
import { Text } from "./Text";

interface CounterProps extends Omit<NodeAttributes, "bind" | "children"> {
  width: number;
  /** Address of the icon on its left end. */
  icon: string;
  bind: Bind<Label>;
  /** The button on its right end that gets more. */
  add?: { name: string; click: Method };
}

const ICON_SIZE = 54;
const ADD_WIDTH = 50;
const PADDING = 16;

/** How much the player has of a resource or an item. A long number shrinks. */
export function Counter({ width, icon, bind, add, ...node }: CounterProps) {
  const left = -width / 2 + 8;
  const right = width / 2 - (add ? ADD_WIDTH : PADDING);
  return (
    <KitSprite of="pill" width={width} {...node}>
      <Picture name="icon" of={icon} x={left} width={ICON_SIZE} height={ICON_SIZE} />
      <Text bind={bind} x={right} width={right - left - ICON_SIZE / 2} height={40} align="right" font="count" size={30}>
        0
      </Text>
      {add && (
        <node name={add.name} x={width / 2 - 24} width={88} height={88}>
          <Press click={add.click} />
          <Picture name="plus" of="resources:kit/plus" />
        </node>
      )}
    </KitSprite>
  );
}
