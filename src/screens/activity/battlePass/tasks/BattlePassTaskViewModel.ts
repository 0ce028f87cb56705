/*
 * Passes the view's calls to the task model and words the title for the type on show.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { s2c_battle_pass_info, t_battle_pass_task } from "#protocol";
import { BattlePassTaskModel, DAILY_TASKS } from "./BattlePassTaskModel";

@BindModel(BattlePassTaskModel)
export class BattlePassTaskViewModel extends ViewModelBase<BattlePassTaskModel> {
  readonly requestInfo = () => this.model.requestInfo();
  /**
   * Opening the screen without a type passes undefined, which the default turns into 1.
   */
  readonly setTaskType = (taskType = DAILY_TASKS) => this.model.setTaskType(taskType);
  readonly applyInfo = (info: s2c_battle_pass_info) => this.model.applyInfo(info);
  readonly applyTaskUpdate = (updates: t_battle_pass_task[]) => this.model.applyTaskUpdate(updates);

  get itemDataList() {
    return this.model.itemDataList;
  }

  get titleText(): string {
    // Any type other than 1 is titled as weekly.
    return this.model.taskType === DAILY_TASKS ? "每日任务" : "每周任务";
  }
}
