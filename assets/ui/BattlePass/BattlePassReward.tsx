/*
 * Lays out the reward page of the battle pass: three headings above a scrolling list. The headings
 * are outside the list and stay put, and they take TRACK_X from the shared layout, as the rows do,
 * to stand above their tracks.
 */
import { colors, List, Text } from "#kit";
import { fields } from "#prefab";
import { BattlePassRewardView } from "#screens/activity/battlePass/rewards/BattlePassRewardView";
import { HEADING_Y, LIST, TRACK_X } from "./layout";

const view = fields(BattlePassRewardView);

export default (
  <node fill>
    <BattlePassRewardView />
    <Text x={-TRACK_X} y={HEADING_Y} font="title" size={28} spacing={2} color={colors.steelLight}>
      基础奖励
    </Text>
    <Text y={HEADING_Y} font="title" size={28} color={colors.boneDim}>
      等级
    </Text>
    <Text x={TRACK_X} y={HEADING_Y} font="title" size={28} spacing={2} color={colors.brassLight}>
      豪华奖励
    </Text>
    <List name="scrollView" cell="ui:BattlePass/battlePassRewardItem" bind={view.scrollView} {...LIST} />
  </node>
);
