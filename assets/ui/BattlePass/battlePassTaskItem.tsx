/*
 * Lays out one task row of 640 by 120: the experience reward in a well on the left, the task text
 * over a progress bar in the middle, and the outcome on the right. The component on the root node
 * receives the bound nodes and the click handler, and the texts written here are what a row shows
 * until it sets others.
 */
import { Bar, Claimed, colors, GoldButton, KitSprite, Text } from "#kit";
import { fields } from "#prefab";
import { BattlePassTaskItem } from "#screens/activity/battlePass/tasks/BattlePassTaskItem";

const item = fields(BattlePassTaskItem);

/**
 * Button, claimed mark and unfinished label share this centre, so one should be visible at a time.
 * The row starts with the button active and the other two inactive.
 */
const ACTION_X = 226;

export default (
  <node width={640} height={120}>
    <BattlePassTaskItem />
    <KitSprite of="plate" name="plate" width={640} height={114} />
    <KitSprite of="well" name="exp" x={-256} width={104} height={92} />
    <Text bind={item.expValue} x={-256} y={14} font="count" size={38} color={colors.brassLight}>
      20
    </Text>
    <Text x={-256} y={-22} size={22} color={colors.boneDim}>
      经验值
    </Text>
    <Text bind={item.taskDes} x={-188} y={22} width={320} height={36} align="left" size={26} bold>
      挑战3次副本
    </Text>
    <Bar name="bar" bind={item.bar} x={-30} y={-22} width={320} />
    <Text bind={item.progressLabel} x={-30} y={-22} font="count" size={22} on="scenery">
      0/3
    </Text>
    <GoldButton bind={item.btnGet} click={item.onClickGet} x={ACTION_X} width={160} height={88}>
      领取
    </GoldButton>
    <Claimed bind={item.Got} x={ACTION_X} active={false} />
    <Text bindNode={item.notGet} x={ACTION_X} size={26} bold color={colors.steelLight} active={false}>
      未达成
    </Text>
  </node>
);
