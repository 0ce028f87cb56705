import { NetUtil } from "#net";
import { c2s_proto_id, type s2c_battle_pass_info, type t_battle_pass_task } from "#protocol";
import { withUpdates } from "../../withUpdates";
import { BattlePassModelBase } from "../BattlePassModelBase";

export const DAILY_TASKS = 1;

export enum BattlePassTaskStatus {
  Running = 1,
  Complete = 2,
  Claimed = 3,
}

export interface BattlePassTaskItemData {
  id: number;
  progress: number;
  maxProgress: number;
  exp: number;
  desc: string;
  status: number;
  onClickGet(): void;
}

/** What can be claimed comes first, then what is running, then the rest. */
const RANKS: Record<number, number> = { [BattlePassTaskStatus.Complete]: 0, [BattlePassTaskStatus.Running]: 1 };
const rankOf = ({ status }: BattlePassTaskItemData): number => RANKS[status] ?? 2;

/** Keeps the daily and the weekly tasks, and lists those of one type. */
export class BattlePassTaskModel extends BattlePassModelBase {
  taskType = DAILY_TASKS;
  itemDataList: BattlePassTaskItemData[] = [];

  private states: t_battle_pass_task[] = [];

  setTaskType(taskType: number): Promise<void> {
    this.taskType = taskType;
    return this.rebuild();
  }

  requestTaskReward(baseId: number): void {
    NetUtil.send(c2s_proto_id.c2s_battle_pass_task_reward, { base_id: baseId });
  }

  applyInfo({ task_list = [] }: s2c_battle_pass_info): Promise<void> {
    this.states = task_list;
    return this.rebuild();
  }

  applyTaskUpdate(updates: readonly t_battle_pass_task[]): Promise<void> {
    this.states = withUpdates(this.states, updates);
    return this.rebuild();
  }

  /** Reads the state only after its wait, so overlapping rebuilds all end on the latest one. */
  private async rebuild(): Promise<void> {
    const rows = await this.tables.readById("base_battle_pass_task");
    const items = this.states.flatMap(({ base_id = 0, progress = 0, status = BattlePassTaskStatus.Running }) => {
      const row = rows[base_id];
      if (row?.task_type !== this.taskType) return [];
      const { id, args, exp, desc } = row;
      const maxProgress = args[args.length - 1] ?? 1;
      return { id, progress, maxProgress, exp, desc, status, onClickGet: () => this.requestTaskReward(id) };
    });
    this.itemDataList = items.sort((a, b) => rankOf(a) - rankOf(b) || a.id - b.id);
  }
}
