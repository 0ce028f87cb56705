/*
 * Keeps the current ad box with its rewards, read from the table, and sends the request to claim
 * them.
 */
import { PlayerPrefService, type Reward, SysAdTimesId, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, type t_ad_box } from "#protocol";

/** What the flying chest holds. */
export class AdBoxModel extends ModelBase {
  adBox: t_ad_box | null = null;
  rewardList: Reward[] = [];

  private readonly player = Context.requireService(PlayerPrefService);

  get remainAdTimes(): number {
    return this.player.getSysAdRemainTimes(SysAdTimesId.AdBox);
  }

  refreshFromCache(): Promise<void> {
    return this.applyAdBox(this.player.adBox);
  }

  async applyAdBox(adBox: t_ad_box | null): Promise<void> {
    this.adBox = adBox;
    // Cleared before the read, so the rewards of the previous box do not stand beside the new one.
    this.rewardList = [];
    const rowId = adBox?.reward_base_id ?? 0;
    if (rowId <= 0) return;
    const row = await Context.requireService(TableReaderService).readOne("base_ad_box_reward", "id", rowId);
    // Another box was applied during the read, and its own call sees to the list.
    if (this.adBox !== adBox) return;
    // Entries need a positive id and amount: [[5, 2], [0, 3], [7, 0]] leaves one reward, 2 of id
    // 5.
    this.rewardList = (row?.reward ?? []).flatMap(([base_id, num]) => (base_id > 0 && num > 0 ? { base_id, num } : []));
  }

  requestReward(): void {
    NetUtil.send(c2s_proto_id.c2s_ad_box_reward, {});
  }
}
