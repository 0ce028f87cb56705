/*
 * The card of one relic in the relics list: picture in a well, name, and attribute rows
 * underneath. RelicsItem binds the card's own parts, and a tap anywhere on it goes to its onClick.
 * The glow, the lock and the "can activate" banner are separate bound nodes, so the code can show
 * each of them by state.
 */
import { AttributeItem } from "#data";
import { StackLayout } from "#engine";
import { colors, KitSprite, Picture, Press, Text } from "#kit";
import { fields } from "#prefab";
import { RelicsItem } from "#screens/hero/relics/RelicsItem";

const item = fields(RelicsItem);
/**
 * These handles belong to the AttributeItem inside the row template, not to the card.
 */
const row = fields(AttributeItem);

const INNER = 200;

/**
 * The attributes node has anchorY 1, which pins its top edge at y -64 just below the name, and
 * rows stack downward from there. The row itself is an inactive template. Its height of 60 is
 * split in two: the name at y 15 and the value at y -15.
 */
export default (
  <node width={232} height={280}>
    <RelicsItem />
    <Press click={item.onClick} />
    <KitSprite of="plate" name="plate" width={226} height={274} />
    <KitSprite of="well" name="well" y={52} width={INNER} height={144} />
    <Picture bind={item.glow} of="ui:Role/texture/glow" y={52} width={190} height={140} />
    <Picture name="icon" bindSprite={item.icon} y={52} width={120} height={120} />
    <KitSprite of="lock" bind={item.lock} x={76} y={98} scale={0.66} />
    <Picture bind={item.canUnLock} of="resources:kit/btn-main" sliced y={6} width={210} height={80} scale={0.7}>
      <Text font="title" size={38} spacing={2} on="ember">
        可激活
      </Text>
      <KitSprite of="dot" name="dot" x={98} y={32} scale={1.4} />
    </Picture>
    <Text bind={item.relicsName} y={-44} width={INNER} height={36} size={26} bold />
    <node name="Node" bind={item.attributes} y={-64} width={INNER} height={60} anchorY={1}>
      <StackLayout />
      <node name="row" width={INNER} height={60} active={false}>
        <AttributeItem />
        <Text name="name" bind={row.attrName} y={15} width={INNER} height={30} size={22} color={colors.boneDim} />
        <Text name="value" bind={row.attrValue} y={-15} font="count" size={28} color={colors.good} />
      </node>
    </node>
  </node>
);
