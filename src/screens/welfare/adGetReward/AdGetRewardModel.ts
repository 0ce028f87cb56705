/*
 * Turns the id of a daily advert counter into the texts and picture name that a popup shows, and
 * sends the claim for it. `init` comes first: it stores the id that the refresh and the claim use,
 * and both do nothing while that id is 0. The texts sit in observables, while `remainTimes` is a
 * plain number for deciding whether an advert may start.
 */
import { getRewardKind, PlayerPrefService, RewardKind, TableReaderService } from "#data";
import { Context, ModelBase, Observable } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

const timesText = (times: number): string => `今日剩余次数：${times}`;

/** The reward of one daily advert counter, and how often it can still be had today. */
export class AdGetRewardModel extends ModelBase {
  readonly bgPath = new Observable("");
  readonly resName = new Observable("");
  readonly timeLabelText = new Observable(timesText(0));
  readonly addLabelText = new Observable("x0");
  remainTimes = 0;

  private readonly tables = Context.requireService(TableReaderService);
  private _sysAdTimesId = 0;

  get sysAdTimesId(): number {
    return this._sysAdTimesId;
  }

  async init(sysAdTimesId: number): Promise<void> {
    this._sysAdTimesId = sysAdTimesId;
    const row = await this.tables.readOne("base_sys_ad_times", "id", sysAdTimesId);
    // Only the first pair of the reward list counts. A missing row or an empty list gives id 0 and
    // amount 0, so the label reads `x0`.
    const [rewardId = 0, amount = 0] = row?.reward?.[0] ?? [];
    const name = await this.readRewardName(rewardId);
    // If another `init` has stored a different id during the two reads above, this older call
    // drops its results, so that they can't overwrite the newer ones.
    if (this._sysAdTimesId !== sysAdTimesId) return;
    this.bgPath.value = row?.bg ?? "";
    this.addLabelText.value = `x${amount}`;
    this.resName.value = name;
    this.refreshSysAdTimesState();
  }

  refreshSysAdTimesState(): void {
    if (this._sysAdTimesId === 0) return;
    this.remainTimes = Context.requireService(PlayerPrefService).getSysAdRemainTimes(this._sysAdTimesId);
    this.timeLabelText.value = timesText(this.remainTimes);
  }

  requestAdReward(): void {
    if (this._sysAdTimesId !== 0) NetUtil.send(c2s_proto_id.c2s_ad_resource_reward, { base_id: this._sysAdTimesId });
  }

  /** Only resources and items are offered for adverts. */
  async readRewardName(rewardId: number): Promise<string> {
    const kind = getRewardKind(rewardId);
    if (kind !== RewardKind.Resource && kind !== RewardKind.Item) return "";
    const row = await this.tables.readOne(kind === RewardKind.Item ? "base_item" : "base_resource", "id", rewardId);
    return row?.name ?? "";
  }
}
