import { toast } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, type Requests } from "#protocol";
import { SdkRewardAdGuard } from "./SdkRewardAdGuard";

/**
 * What every advert button calls. True when the reward may be asked for; on false the player has been told why.
 * While the request for that reward is under way, or the use of a ticket, it costs no further advert or ticket.
 *
 * @param claimId the request that the caller sends on true
 * @param reward the fields of that request that tell one reward from another
 */
export async function watchAdvert<Id extends keyof Requests>(
  scene: string,
  claimId: Id,
  reward?: Partial<Requests[Id]>,
): Promise<boolean> {
  if (NetUtil.isUnderWay(claimId, reward) || NetUtil.isUnderWay(c2s_proto_id.c2s_use_item)) {
    toast("请求过于频繁");
    return false;
  }
  return SdkRewardAdGuard.show(scene, toast);
}
