/*
 * Lays out the seven-day sign-in popup: a window, a line for the time left, and a grid that holds
 * the day cell. SevenDaySignView has the window and the grid, and SevenDaySignCell on the cell has
 * the rewards and both claim buttons. The two meet in `content`, where the cell stands inactive
 * under the grid layout.
 */
import { StackLayout } from "#engine";
import { ViewType } from "#framework";
import { AdvertButton, Claimed, colors, GoldButton, KitSprite, PopIn, Rewards, Text, Window } from "#kit";
import { fields } from "#prefab";
import { SevenDaySignCell } from "#screens/activity/signIn/SevenDaySignCell";
import { SevenDaySignView } from "#screens/activity/signIn/SevenDaySignView";

const view = fields(SevenDaySignView);
const cell = fields(SevenDaySignCell);

/**
 * Both buttons, the claimed mark and the lock use this height in the cell, so they take the same
 * place and should not be visible together.
 */
const BUTTON = { y: -74, width: 220, height: 76 };

/** Code widens the last day to the whole row. */
const Day = () => (
  <node name="item" width={270} height={236} active={false}>
    <SevenDaySignCell />
    <KitSprite of="plate" name="plate" fill />
    <KitSprite of="highlight" bind={cell.glow} fill />
    <Text bind={cell.day} y={90} font="title" size={28} spacing={2} color={colors.brassLight}>
      第1天
    </Text>
    <Rewards bind={cell.rewardContent} y={18} iconScale={0.9} />
    <GoldButton bind={cell.canSign} click={cell.onClickSign} {...BUTTON}>
      领取
    </GoldButton>
    <AdvertButton bind={cell.getThree} click={cell.onClickAdSign} {...BUTTON}>
      再领三倍
    </AdvertButton>
    <Claimed bind={cell.signed} y={BUTTON.y} size={28} />
    <KitSprite of="lock" bind={cell.locked} y={BUTTON.y} />
  </node>
);

/**
 * The content size follows from the cell: two cells of 270 and a gap of 12 make 552, and four rows
 * of 236 with three gaps of 12 make 980.
 */
export default (
  <node fill>
    <SevenDaySignView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={632} height={1130} y={-14} title="七日签到" close={view.close} />
    <Text bind={view.leftTime} y={478} size={26} color={colors.boneDim} />
    <node bind={view.content} y={-46} width={552} height={980}>
      <StackLayout direction="grid" gapX={12} gapY={12} />
      <Day />
    </node>
  </node>
);
