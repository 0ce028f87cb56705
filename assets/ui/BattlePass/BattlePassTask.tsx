import { colors, List, Picture, Text } from "#kit";
import { fields } from "#prefab";
import { BattlePassTaskView } from "#screens/activity/battlePass/tasks/BattlePassTaskView";
import { HEADING_Y, LIST } from "./layout";

const view = fields(BattlePassTaskView);

export default (
  <node fill>
    <BattlePassTaskView />
    <Picture name="lineLeft" of="resources:kit/line" x={-196} y={HEADING_Y} width={220} height={2} />
    <Picture name="lineRight" of="resources:kit/line" x={196} y={HEADING_Y} width={220} height={2} />
    <Text bind={view.title} y={HEADING_Y} font="title" size={28} spacing={2} color={colors.brassLight}>
      每日任务
    </Text>
    <List name="scrollView" cell="ui:BattlePass/battlePassTaskItem" bind={view.scrollView} {...LIST} />
  </node>
);
