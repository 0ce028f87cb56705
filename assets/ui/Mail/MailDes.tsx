/*
 * Lays out one opened mail: title, time, scrolling rich text, attachments and the button that
 * claims them. The text is anchored at its top so that longer mails grow downwards inside the
 * scroll area, which keeps 18 above and below to the edge of its well. The window spans y -306 to
 * 434, so the claim button at -296 lies across its lower edge.
 */
import { ViewType } from "#framework";
import { colors, EmptyHint, GoldButton, Heading, KitSprite, PopIn, Rewards, Rich, Scroll, Text, Window } from "#kit";
import { fields } from "#prefab";
import { MailDesView } from "#screens/social/mail/MailDesView";

/**
 * The rewards and the hint for none stand at almost the same place, so they are legible only one
 * at a time.
 */
const view = fields(MailDesView);

/** Above the middle, so that its button stays clear of those of the inbox behind it. */
export default (
  <node fill>
    <MailDesView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window y={64} width={648} height={740} close={view.close} />
    <Text
      bind={view.title}
      x={-280}
      y={370}
      width={520}
      height={44}
      align="left"
      font="title"
      size={34}
      color={colors.brassLight}
    />
    <Text bind={view.startTime} x={-280} y={324} align="left" size={22} color={colors.boneDim} />
    <KitSprite of="well" name="well" y={134} width={576} height={320} />
    <Scroll bind={view.scroll} y={134} width={528} height={284}>
      <Rich bind={view.mailRichTxt} anchorY={1} align="left" size={26} lineHeight={40} maxWidth={524} />
    </Scroll>
    <Heading x={-280} y={-62} width={560}>
      附件
    </Heading>
    <Rewards bind={view.rewardContent} y={-160} iconScale={0.9} gap={8} />
    <EmptyHint bind={view.noRewardTip} y={-170}>
      无
    </EmptyHint>
    <GoldButton bind={view.btnGet} y={-296} width={280} height={100} click={view.onClickGet}>
      领取
    </GoldButton>
  </node>
);
