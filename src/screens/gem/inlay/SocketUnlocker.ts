import { toast } from "#framework";
import { NetUtil } from "#net";
import { SdkRewardAdGuard } from "#platform";
import { c2s_proto_id } from "#protocol";
import { type GemInlaySlotData, UNLOCK_BY_ADVERT } from "./gemParts";

/** Answers a tap on a socket's lock. After an advert the request goes out even when the screen has closed. */
export async function unlockSocket(
  { posType, index, unlockType }: GemInlaySlotData,
  advertScene: string,
): Promise<void> {
  if (unlockType !== UNLOCK_BY_ADVERT) toast("孔位未解锁");
  else if (await SdkRewardAdGuard.show(advertScene, toast)) {
    NetUtil.send(c2s_proto_id.c2s_ad_unlock_gem_inlay_pos, { pos_type: posType, index });
  }
}
