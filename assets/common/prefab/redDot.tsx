import { ClipPlayer, Sprite } from "#engine";
import { asset, picture } from "#prefab";

/** Hops now and then, so that the eye finds it. */
export default (
  <node width={24} height={24}>
    <ClipPlayer defaultClip={asset("common:animation/badgeHop", "clip")} playOnLoad />
    <node name="dot" width={32} height={32}>
      <Sprite frame={picture("resources:kit/dot")} />
    </node>
  </node>
);
