/*
 * Sets an edit box on a stretched well, with a child node for its text that keeps clear of both
 * ends. A long entry shrinks to fit that node.
 */
import { EditBox, Label, Sprite } from "#engine";
import type { Bind, NodeAttributes } from "#prefab";
import { piece } from "./Picture";
import { colors } from "./palette";

interface TextInputProps extends Omit<NodeAttributes, "bind" | "children"> {
  width: number;
  placeholder: string;
  maxLength?: number;
  bind: Bind<EditBox>;
}

/**
 * Kept on both sides: at width 400 the text starts at 24 - 200 = -176 and is 352 wide, ending at
 * 176.
 */
const PADDING = 24;

/** A well that the player types one line into. */
export function TextInput({ width, placeholder, maxLength, bind, ...node }: TextInputProps) {
  return (
    <node width={width} height={88} {...node}>
      <Sprite frame={piece("well")} mode="sliced" />
      <EditBox bind={bind} placeholder={placeholder} maxLength={maxLength} />
      <node name="text" x={PADDING - width / 2} width={width - 2 * PADDING} height={44} anchorX={0}>
        <Label fontSize={30} align="left" color={colors.bone} fit="shrink" />
      </node>
    </node>
  );
}
