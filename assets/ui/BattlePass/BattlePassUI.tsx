/*
 * Lays out the frame of the battle pass: level and progress at the top, three tabs, and an empty
 * node below for the content. Clicks on the tabs, the advert button and the cross go to the view,
 * which holds the content node by its bind.
 */
import { RedDotType, ViewType } from "#framework";
import { AdvertButton, Bar, colors, KitSprite, Picture, PopIn, Text, TopTabs, Window } from "#kit";
import { fields } from "#prefab";
import { BattlePassUIView } from "#screens/activity/battlePass/BattlePassUIView";

const view = fields(BattlePassUIView);

/**
 * Each tab carries a red dot type of its own.
 */
const TABS = [
  { name: "toggleReward", text: "等级奖励", badge: [RedDotType.BattlePass_1] },
  { name: "toggleDay", text: "每日任务", badge: [RedDotType.BattlePass_2] },
  { name: "toggleWeek", text: "每周任务", badge: [RedDotType.BattlePass_3] },
];

/**
 * The header's parts are placed from this height, so they move together. The bar's left end, -32 -
 * 150 = -182, is also where the level and advert lines begin.
 */
const HEADER_Y = 410;

export default (
  <node fill>
    <BattlePassUIView type={ViewType.POPUP} />
    <PopIn />
    <Window width={700} height={1140} y={-14} title="战令" titleWidth={360} close={view.close} />
    <KitSprite of="plate" name="header" y={HEADER_Y} width={640} height={156} />
    <KitSprite of="medal" name="medal" x={-250} y={HEADER_Y} width={112} height={112}>
      <Picture name="icon" of="common:icon/sign/battlePass" width={76} height={76} />
    </KitSprite>
    <Text bind={view.lvLabel} x={-182} y={HEADER_Y + 44} align="left" font="title" size={38} color={colors.brassLight}>
      等级：1
    </Text>
    <Bar name="bar" bind={view.bar} x={-32} y={HEADER_Y - 2} width={300} height={36} />
    <Text bind={view.progressLabel} x={-32} y={HEADER_Y - 2} size={22} bold on="scenery">
      1/100
    </Text>
    <Text bind={view.adTimeLabel} x={-182} y={HEADER_Y - 46} align="left" size={22} color={colors.boneDim}>
      累计观看广告数：0
    </Text>
    <AdvertButton name="btnAdUpLv" click={view.onClickAdUpLv} x={218} y={HEADER_Y + 16} width={172}>
      升级
    </AdvertButton>
    <Text bind={view.timeLabel} x={218} y={HEADER_Y - 48} font="count" size={26} color={colors.boneDim}>
      5/5
    </Text>
    <TopTabs tabs={TABS} bind={view.tab} change={view.onTabChanged} y={276} width={616} />
    <node bind={view.contentRoot} y={-164} width={640} height={780} />
  </node>
);
