import { ClipPlayer, Layer } from "#engine";
import { Picture } from "#kit";

/** A reward on the battlefield; code draws its icon into `commonItem`. */
export default (
  <node width={118} height={118} layer={Layer.Battle} opacity={255}>
    <Picture name="dropEffect" of="effects/dropEffect/texture/glow" scale={0.9} active={false}>
      <ClipPlayer />
    </Picture>
    <prefab name="commonItem" of="common:prefab/commonItem" scale={0.75} />
  </node>
);
