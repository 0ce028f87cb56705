/*
 * Lays out the popup with the summed attributes of the suits, as a scrolling column of text lines
 * with a hint for when there are none.
 */
import { ViewType } from "#framework";
import { colors, EmptyHint, KitSprite, Scroll, Text, Window } from "#kit";
import { fields } from "#prefab";
import { SkinAttrView } from "#screens/hero/skinAttr/SkinAttrView";

const view = fields(SkinAttrView);

/**
 * The list is 168 high, which shows three rows of 56 without a gap. The hint has the same middle
 * as the list, so the two would overlap if both had content.
 */
export default (
  <node fill>
    <SkinAttrView type={ViewType.POPUP} maskClickable />
    <Window width={600} height={320} title="套装总属性" close={view.close} />
    <KitSprite of="well" name="well" y={-24} width={532} height={200} />
    <Scroll bind={view.list} y={-24} width={468} height={168} gap={0}>
      <node name="item" width={468} height={56} active={false}>
        <Text name="value" width={468} height={38} size={28} bold color={colors.good} />
      </node>
    </Scroll>
    <EmptyHint bind={view.noAttr} y={-24}>
      当前无属性加成
    </EmptyHint>
  </node>
);
