/*
 * Lays out one cell of the look grid, with lock, selection frame and reward medal over the icon; a
 * press goes to `onClick` of SkinItem.
 */
import { KitSprite, Picture, Press } from "#kit";
import { fields } from "#prefab";
import { SkinItem } from "#screens/hero/appearance/SkinItem";

const item = fields(SkinItem);

/**
 * The shade comes after the icon to dim it, and the medal comes last to stay above the selection.
 * At a scale of 0.42 the reward's 118 becomes about 50, the width of the medal.
 */
export default (
  <node width={120} height={118}>
    <SkinItem />
    <Press click={item.onClick} />
    <KitSprite of="slot" name="slot" width={108} height={108} />
    <node bind={item.icon} width={118} height={118} scale={0.94} />
    <node bind={item.lock}>
      <KitSprite of="slot" name="shade" width={112} height={112} opacity={100} />
      <KitSprite of="lock" name="padlock" x={30} y={-28} scale={0.66} />
    </node>
    <Picture bind={item.selet} of="ui:Role/texture/selection" width={120} height={118} />
    <KitSprite of="medal" bind={item.reward} x={-34} y={-33} width={50} height={50}>
      <node name="icon" bind={item.rewardIcon} width={118} height={118} scale={0.42} />
      <KitSprite of="dot" name="dot" x={18} y={18} scale={0.8} />
    </KitSprite>
  </node>
);
