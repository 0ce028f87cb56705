import {
  PlayerPrefService,
  REPEAT_ADD_POINT_TALENT_IDS,
  ResourceId,
  SysAdTimesId,
  type TalentRow,
  TalentType,
} from "#data";
import { Context, toast } from "#framework";
import { NetUtil, RequestGuard } from "#net";
import { SdkRewardAdGuard } from "#platform";
import { c2s_proto_id } from "#protocol";
import { talentStateOf } from "./talentState";

const RESET_KEY = "reset";

/**
 * Activates and resets talents. Every refusal comes before the advert, a double tap costs no second one, and what an
 * advert has earned is asked for even when the screen has closed meanwhile.
 */
export class TalentRequests {
  private readonly guard = new RequestGuard();

  private get player() {
    return Context.requireService(PlayerPrefService);
  }

  async activate(talent: TalentRow): Promise<void> {
    const { id, type, cost } = talent;
    const { isComplete, preUnlocked } = talentStateOf(talent);
    if (isComplete) return;
    if (!preUnlocked) toast("请先解锁前置天赋");
    else if (type === TalentType.Advert) await this.activateByAdvert(id);
    else if (type !== TalentType.Points) toast("暂不支持该天赋激活方式");
    else if (this.player.getResourceAmount(ResourceId.TalentPoint) < cost) toast("天赋点不足");
    else if (REPEAT_ADD_POINT_TALENT_IDS.has(id) || this.guard.tryCooldown(String(id))) {
      this.player.recordTalentAddPointRequest(id);
      NetUtil.send(c2s_proto_id.c2s_talent_add_point, { base_id: id });
    }
  }

  async reset(): Promise<void> {
    if (this.player.getSysAdRemainTimes(SysAdTimesId.TalentAdReset) <= 0) toast("今日次数已用完");
    else if (await this.watchAdvert(RESET_KEY, "talent_reset")) NetUtil.send(c2s_proto_id.c2s_talent_reset, {});
  }

  private async activateByAdvert(id: number): Promise<void> {
    if (!(await this.watchAdvert(String(id), "talent_activate"))) return;
    this.player.recordTalentAddPointRequest(id);
    NetUtil.send(c2s_proto_id.c2s_ad_talent_add_point, { base_id: id });
  }

  private async watchAdvert(key: string, scene: string): Promise<boolean> {
    if (this.guard.isCoolingDown(key) || !this.guard.tryPending(key)) return false;
    const isEarned = await SdkRewardAdGuard.show(scene, toast).finally(() => this.guard.reset(key));
    if (isEarned) this.guard.markRequest(key);
    return isEarned;
  }
}
