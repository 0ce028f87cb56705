/*
 * Lays out one layer row of the abyss list: a background, the layer's name, a drop tip on the
 * right and a lock on the left. The whole row is the button.
 */
import { QoButton } from "#framework";
import { KitSprite, Picture, Text } from "#kit";
import { fields } from "#prefab";
import { Dungeon2ListItem } from "#screens/dungeon/abyss/Dungeon2ListItem";

const item = fields(Dungeon2ListItem);

/**
 * Contents sit 3 above the middle because the layer art gives its board 106 of the 110 pixels in
 * height.
 */
export default (
  <node width={620} height={110}>
    <Dungeon2ListItem />
    <QoButton press={0.98} handlers={item.onClickItem} />
    <Picture bindSprite={item.bg} of="ui:Dungeon/texture/layer_locked" width={620} height={110} />
    <Text bind={item.levelName} y={3} font="title" size={36} spacing={4} on="scenery" />
    <Picture bindSprite={item.dropTip} x={252} y={3} width={96} height={40} />
    <KitSprite of="lock" bind={item.lock} x={-250} y={3} opacity={170} />
  </node>
);
