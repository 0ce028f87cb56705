import { ClipPlayer, TouchBlocker } from "#engine";
import { Drift, ViewType } from "#framework";
import { colors, FadeOut, KitSprite, Picture } from "#kit";
import { asset, picture } from "#prefab";
import { EnterBattleView } from "#screens/battle/transition/EnterBattleView";

/** It does not fade in: what it covers is taken apart as soon as it is open. */
export default (
  <node fill>
    <EnterBattleView type={ViewType.LOADING} />
    <TouchBlocker />
    <FadeOut />
    <Picture name="bg" of="resources:kit/plain" color={colors.ink} fill />
    <Picture name="rays" of="common:texture/rays" y={40} scale={1.8} opacity={110} />
    <node name="embers" y={80} width={620} height={720}>
      <Drift frame={picture("resources:Loading/texture/ember")} count={28} speed={70} sway={10} />
    </node>
    <KitSprite of="emblem" name="picture" y={40} width={260} height={260} opacity={0}>
      <ClipPlayer defaultClip={asset("appear", "clip")} playOnLoad />
    </KitSprite>
  </node>
);
