/*
 * Turns a tap on a talent into at most one request, by points or by advert. Each path runs its
 * checks first, then records the request with the player service where points are added, and sends
 * the message last. The talent's own state changes nowhere here.
 */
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
import { AdvertGate } from "#platform";
import { c2s_proto_id } from "#protocol";
import { AdvertAttempts } from "#screens/rewards/AdvertAttempts";
import { talentStateOf } from "./talentState";

/**
 * Activates and resets talents. Every refusal comes before the advert, a double tap costs no second one, and what an
 * advert has earned is asked for even when the screen has closed meanwhile.
 */
export class TalentRequests {
  private readonly guard = new RequestGuard();
  private readonly adverts = new AdvertGate();

  private get player() {
    return Context.requireService(PlayerPrefService);
  }

  async requestActivate(talent: TalentRow): Promise<void> {
    const { id, type, cost } = talent;
    const { isComplete, preUnlocked } = talentStateOf(talent);
    if (isComplete) return;
    // The order matters: the cooldown is tried last, so a tap refused for a missing talent or too
    // few points does not start one. A repeatable talent skips the cooldown, and each of its quick
    // taps is sent.
    if (!preUnlocked) toast("请先解锁前置天赋");
    else if (type === TalentType.Advert) await this.activateByAdvert(id);
    else if (type !== TalentType.Points) toast("暂不支持该天赋激活方式");
    else if (this.player.getResourceAmount(ResourceId.TalentPoint) < cost) toast("天赋点不足");
    else if (REPEAT_ADD_POINT_TALENT_IDS.has(id) || this.guard.tryCooldown(String(id))) {
      this.player.recordTalentAddPointRequest(id);
      NetUtil.send(c2s_proto_id.c2s_talent_add_point, { base_id: id });
    }
  }

  async requestReset(): Promise<void> {
    if (!new AdvertAttempts(SysAdTimesId.TalentAdReset).check()) return;
    // Without a completed advert nothing is sent. The message id given to the gate is the one sent
    // below, so change both together.
    if (!(await this.adverts.watch("talent_reset", c2s_proto_id.c2s_talent_reset))) return;
    NetUtil.send(c2s_proto_id.c2s_talent_reset, {});
  }

  private async activateByAdvert(id: number): Promise<void> {
    if (!(await this.adverts.watch("talent_activate", c2s_proto_id.c2s_ad_talent_add_point, { base_id: id }))) return;
    // Recorded only after the advert, so an abandoned one leaves no trace.
    this.player.recordTalentAddPointRequest(id);
    NetUtil.send(c2s_proto_id.c2s_ad_talent_add_point, { base_id: id });
  }
}
