/*
 * Lays out one rune cell: icon, number, name and a check box in the upper left corner, which
 * RuneItem reaches through the bound nodes.
 */
import { colors, Picture, Text } from "#kit";
import { fields } from "#prefab";
import { RuneItem } from "#screens/rune/shared/RuneItem";

const item = fields(RuneItem);

/**
 * The tick is a child of the box, so while the box is inactive, as it is at first, neither can be
 * seen.
 */
export default (
  <node width={136} height={156}>
    <RuneItem />
    <node bind={item.icon} y={13} width={118} height={118} />
    <Text bind={item.num} x={34} y={22} width={26} lineHeight={23} size={22} bold on="scenery" />
    <Text bind={item.name} y={-61} width={132} height={32} size={24} color={colors.boneDim} />
    <Picture bind={item.seletNode} of="texture/box" x={-42} y={52} active={false}>
      <Picture bind={item.isSelet} of="texture/tick" />
    </Picture>
  </node>
);
