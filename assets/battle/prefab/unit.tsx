import { DEFAULT_ENEMY_BAR_SPRITE, UNIT_SPINE_SCALE } from "#battle/world/nodes/unitPrefab";
import { ClipPlayer, Layer, Skeleton, Sprite } from "#engine";
import { asset, picture } from "#prefab";

const GROUND = { width: 78, height: 15 };
const RIM = 3;
/** Between the top of the body, where code puts the group, and the bar. */
const GAP = 8;

const hitClip = asset("battle:hit_scale_01", "clip");

/** The hero, every monster and every clone; the feet stand at the origin. */
export default (
  <node width={100} height={100} anchorY={0} layer={Layer.Battle}>
    <node name="spine" scale={UNIT_SPINE_SCALE}>
      <Skeleton premultiplied={false} />
      <ClipPlayer clips={[hitClip]} defaultClip={hitClip} />
    </node>
    <node name="bg" {...GROUND} anchorY={-GAP / GROUND.height}>
      <Sprite frame={picture("battle:ui/bar_ground")} mode="sliced" />
      <node name="bar" y={GAP + GROUND.height / 2} width={GROUND.width - RIM * 2} height={GROUND.height - RIM * 2}>
        <Sprite frame={picture(`battle:${DEFAULT_ENEMY_BAR_SPRITE}`)} mode="filled" fillRange={1} />
      </node>
    </node>
  </node>
);
