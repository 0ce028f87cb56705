import { Label, Sprite } from "../../../src/engine";
import { picture } from "../../../tools/assets/prefab";

const INK = { color: { r: 11, g: 14, b: 20, a: 255 }, width: 2 };

/** The one item icon. The frame's crown and thorns stand out over the body of 112. */
export default (
  <node width={118} height={118}>
    <node name="bg">
      <Sprite sizeFrom="frame" />
    </node>
    <node name="icon">
      <Sprite sizeFrom="frame" />
    </node>
    <node name="namelb" y={-42} width={124} height={30}>
      <Label face="text" bold fontSize={22} fit="shrink" outline={INK} shadow />
    </node>
    <node name="lb" y={-38}>
      <Label face="count" fontSize={24} outline={INK} shadow />
    </node>
    <node name="isEquip" y={36} width={84} height={30} active={false}>
      <Sprite frame={picture("resources:kit/worn")} mode="sliced" />
      <node name="text">
        <Label face="text" bold fontSize={22} color={{ r: 58, g: 34, b: 10, a: 255 }}>
          装备中
        </Label>
      </node>
    </node>
  </node>
);
