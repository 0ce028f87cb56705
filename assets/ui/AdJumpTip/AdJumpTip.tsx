/*
 * Lays out the popup that asks whether to spend a ticket or watch an advert for a reward. The two
 * buttons hand the choice to the view, which also holds the tip text and both buttons through
 * their binds.
 */
import { ViewType } from "#framework";
import { AdvertButton, Divider, KitSprite, MainButton, Picture, Text, Window } from "#kit";
import { AdJumpTipView } from "#platform/adJumpTip/AdJumpTipView";
import { fields } from "#prefab";

const view = fields(AdJumpTipView);

/** The tip breaks before its bracket. */
const TIP_WIDTH = 424;

/**
 * The buttons are 232 wide at -130 and 130, so they span -246 to -14 and 14 to 246: a gap of 28.
 */
export default (
  <node fill>
    <AdJumpTipView type={ViewType.POPUP} />
    <Window width={600} height={520} title="温馨提示" titleWidth={380} close={view.onClickClose} />
    <Divider y={164} width={420}>
      领取奖励
    </Divider>
    <KitSprite of="quality-4" name="ticket" y={72} width={128} height={128}>
      <Picture name="icon" of="common:icon/item/item_110002" width={84} height={84} />
    </KitSprite>
    <Text bind={view.tip} y={-52} size={26} lineHeight={38} width={TIP_WIDTH}>
      是否使用1张免广告次卡获得奖励？（当前拥有1张）
    </Text>
    <AdvertButton look="side" bind={view.adBtn} click={view.onClickAd} x={-130} y={-174} width={232}>
      观看广告
    </AdvertButton>
    <MainButton bind={view.useBtn} click={view.onClickUse} x={130} y={-174} width={232}>
      使用
    </MainButton>
  </node>
);
