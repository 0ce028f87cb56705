/*
 * Builds the popup with the details of one dungeon: its picture with the class written over it,
 * the rewards, and the buttons for extra attempts and for the fight. Title and picture are bound
 * to the view, so the title is left empty here.
 */
import { RedDot, ViewType } from "#framework";
import { AdvertButton, Caption, colors, Heading, MainButton, Picture, PopIn, Rewards, Text, Window } from "#kit";
import { fields } from "#prefab";
import { DungeonDesView } from "#screens/dungeon/detail/DungeonDesView";

const view = fields(DungeonDesView);

/**
 * The picture reaches from -280 to 280, and the heading starts at that same left edge. The
 * attempts text hangs on the fight button, at -272 - 74 = -346, level with the text beside it. The
 * red dot's holder is centred 10 inside the button's right edge and 8 below its top.
 */
export default (
  <node fill>
    <DungeonDesView type={ViewType.POPUP} />
    <PopIn />
    <Window width={640} height={820} title="" bindTitle={view.dungeonName} close={view.close} />
    <Picture bindSprite={view.bg} y={176} width={560} height={320} />
    <Text
      bind={view.dungeonClass}
      x={-250}
      y={292}
      align="left"
      font="title"
      size={42}
      on="scenery"
      color={colors.brassLight}
    />
    <Heading x={-280} y={-20} width={560}>
      通关奖励
    </Heading>
    <Rewards bind={view.rewardList} y={-116} gap={20} />
    <AdvertButton name="btnAd" look="side" x={-146} y={-272} width={268} height={96} click={view.onClickAdAddTimes}>
      增加次数
    </AdvertButton>
    <Text bind={view.addtimes} x={-146} y={-346} size={22} color={colors.boneDim} />
    <MainButton bind={view.btnFight} x={146} y={-272} width={268} height={96} click={view.onClickFight} vibrates>
      <Caption size={38} spacing={6}>
        挑战
      </Caption>
      <Text bind={view.times} y={-74} font="count" size={28} />
      <node x={124} y={40} width={24} height={24}>
        <RedDot bind={view.redPoint} />
      </node>
    </MainButton>
  </node>
);
