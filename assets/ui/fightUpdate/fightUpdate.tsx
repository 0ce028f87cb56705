/*
 * Lays out the banner that shows a change of the hero's power, with its opening animation played
 * on load. It starts in the look of a loss; background, label and arrows are bound so that the
 * view can change them. The total ends at x = 12 and the change starts at 28, a fixed gap of 16.
 */
import { ClipPlayer } from "#engine";
import { Picture, Text } from "#kit";
import { asset, fields } from "#prefab";
import { FightUpdateUI } from "#screens/lobby/fightUpdate/FightUpdateUI";

const banner = fields(FightUpdateUI);

/** Over the hero's head. The numbers meet in the middle, so that neither moves while the power counts. */
export default (
  <node width={480} height={96} y={284}>
    <FightUpdateUI />
    <ClipPlayer defaultClip={asset("common:animation/popupOpen", "clip")} playOnLoad />
    <Picture bind={banner.bg} of="img_jiangdi1" width={560} height={96} />
    <Text bindNode={banner.tipLabel} y={64} font="title" size={34} spacing={4} on="scenery">
      战力下降
    </Text>
    <Picture bind={banner.arrow1} of="img_jiangdi2" x={-190} />
    <Text bindNode={banner.currFight} x={12} y={1} align="right" font="count" size={44} on="scenery">
      0
    </Text>
    <Text bindNode={banner.changeFight} x={28} y={1} align="left" font="count" size={34} on="scenery">
      -0
    </Text>
    <Picture bind={banner.arrow2} of="img_jiangdi2" x={190} />
  </node>
);
