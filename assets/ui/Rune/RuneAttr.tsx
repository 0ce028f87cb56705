/*
 * A popup that lists the summed attributes of the equipped runes in a scroll view, with a hint in
 * the same place for when there are none. RuneAttrView fills the list and controls the hint.
 */
import { ViewType } from "#framework";
import { AttributeRow, EmptyHint, KitSprite, PopIn, Scroll, Window } from "#kit";
import { fields } from "#prefab";
import { RuneAttrView } from "#screens/rune/totals/RuneAttrView";

const view = fields(RuneAttrView);

/**
 * Shared by the scroll view and the well behind it, which is 20 wider and 16 higher. Rows are 520
 * - 32 = 488 wide, leaving the padding of 16 on both sides.
 */
const LIST = { y: -18, width: 520, height: 740 };

export default (
  <node fill>
    <RuneAttrView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={600} height={870} title="符文总属性" close={view.close} />
    <KitSprite of="well" name="well" y={LIST.y} width={LIST.width + 20} height={LIST.height + 16} />
    <Scroll bind={view.scroll} {...LIST} gap={0} padding={16}>
      <AttributeRow width={LIST.width - 32} height={46} />
    </Scroll>
    <EmptyHint bind={view.emptyTip} y={LIST.y}>
      尚未装备符文
    </EmptyHint>
  </node>
);
