/*
 * Lays out the share dialog: a line of text, the rewards in a well, and the share button. It
 * brings its own dark backdrop and touch blocker, since it has no popup type to ask for a mask.
 */
import { TouchBlocker } from "#engine";
import { colors, FadeIn, KitSprite, MainButton, Picture, Rewards, Text, Window } from "#kit";
import { fields } from "#prefab";
import { ShareTipView } from "#screens/welfare/share/ShareTipView";

const view = fields(ShareTipView);

/**
 * The backdrop must come before the window, because later nodes are drawn over earlier ones. An
 * opacity of 157 out of 255 lets the page behind it show through.
 */
export default (
  <node fill>
    <ShareTipView />
    <TouchBlocker />
    <FadeIn />
    {/* As dark as the mask behind popups, which this layer lacks. */}
    <Picture name="bg" of="resources:kit/plain" fill color={colors.black} opacity={157} />
    <Window width={600} height={520} title="分享好礼" titleWidth={400} close={view.close} />
    <Text y={150} size={28}>
      快分享给好友一起来玩吧！
    </Text>
    <KitSprite of="well" name="well" y={16} width={520} height={170} />
    <Rewards bind={view.rewardNode} y={16} gap={28} />
    <MainButton name="shareBtn" click={view.onClickShare} y={-160} width={280} height={100}>
      分享
    </MainButton>
  </node>
);
