/*
 * Formats the current board for display. The selected tab decides both the column titles and the
 * two values of each row, so titles and rows have to be read together after a change of tab.
 */
import { BindModel, NumberUnitConverter, ViewModelBase } from "#framework";
import { longToNumber, type t_mine_rank_elem } from "#protocol";
import { RankUIModel, RankUITab } from "./RankUIModel";

const CLAIMABLE = 2;

export interface RankRowData {
  rank: number;
  name: string;
  value3: string;
  value4: string;
  isSelf: boolean;
}

@BindModel(RankUIModel)
export class RankUIViewModel extends ViewModelBase<RankUIModel> {
  get titleLabel3(): string {
    return this.isClassTab() ? "闯关次数" : "等级";
  }

  get titleLabel4(): string {
    return this.isClassTab() ? "通过关卡" : "战力";
  }

  get rankList(): RankRowData[] {
    const own = this.model.rawMyRankEntry;
    // Comparing references works because the own entry is found in this same array. Without an own
    // entry no row is marked.
    return this.model.rawRankList.map((entry) => this.rowOf(entry, entry === own));
  }

  /** With zeros when the player is not on the board. */
  get myRow(): RankRowData {
    return this.rowOf(this.model.rawMyRankEntry ?? {}, true);
  }

  get myRankText(): string {
    return this.model.rawMyRankEntry ? String(this.myRow.rank) : "未上榜";
  }

  get showCanGet(): boolean {
    return this.model.rewardStatus === CLAIMABLE;
  }

  isClassTab(): boolean {
    return this.model.currentTab === RankUITab.Class;
  }

  openBoard(tab: RankUITab): void {
    // Selected before the request, so that updates are already matched against the new board while
    // its reply is on the way.
    this.model.switchTab(tab);
    this.model.requestInfo(tab);
  }

  private rowOf(entry: t_mine_rank_elem, isSelf: boolean): RankRowData {
    const { rank = 0, name = "", lv = 0, fight, enter_times = 0, max_stage_id = 0 } = entry;
    // The stage board shows plain counts; the power board shows the level and a shortened power,
    // such as "1234.57万" for 12345678.
    const [value3, value4] = this.isClassTab()
      ? [String(enter_times), String(max_stage_id)]
      : [String(lv), NumberUnitConverter.formatGeneral(longToNumber(fight))];
    return { rank, name, value3, value4, isSelf };
  }
}
