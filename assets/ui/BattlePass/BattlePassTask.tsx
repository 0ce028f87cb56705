/*
 * Lays out the task page of the battle pass. Its title is bound so that the view can reach it, and
 * the list takes its frame from the layout shared with the reward page.
 */
import { Divider, List } from "#kit";
import { fields } from "#prefab";
import { BattlePassTaskView } from "#screens/activity/battlePass/tasks/BattlePassTaskView";
import { HEADING_Y, LIST } from "./layout";

const view = fields(BattlePassTaskView);

export default (
  <node fill>
    <BattlePassTaskView />
    <Divider name="title" bind={view.title} y={HEADING_Y} width={612}>
      每日任务
    </Divider>
    <List name="scrollView" cell="ui:BattlePass/battlePassTaskItem" bind={view.scrollView} {...LIST} />
  </node>
);
