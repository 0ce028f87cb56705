/*
 * Lays out one hidden row whose two texts are bound to fields of the `AttributeItem` on the same
 * node, so that component holds the labels for name and value.
 */
import { AttributeItem } from "#data";
import type { Color } from "#engine";
import { fields } from "#prefab";
import { colors } from "./palette";
import { Text } from "./Text";

const item = fields(AttributeItem);

interface AttributeRowProps {
  width: number;
  height?: number;
  valueColor?: Color;
}

/** Room for "+1234.56万". */
const VALUE_WIDTH = 116;

/** The hidden template of a stack of attributes, for `fillItems` with `AttributeItem`: name left, value right. */
export function AttributeRow({ width, height = 38, valueColor = colors.bone }: AttributeRowProps) {
  // Both texts start at an edge and run inwards. At width 400 the name box spans -200 to 100 and
  // the value box 84 to 200, an overlap of 16.
  const edge = width / 2;
  return (
    <node name="item" width={width} height={height} active={false}>
      <AttributeItem />
      <Text
        bind={item.attrName}
        x={-edge}
        width={width - VALUE_WIDTH + 16}
        height={32}
        align="left"
        color={colors.boneDim}
      />
      <Text
        bind={item.attrValue}
        x={edge}
        width={VALUE_WIDTH}
        height={34}
        align="right"
        font="count"
        size={26}
        color={valueColor}
      />
    </node>
  );
}
