import { toast } from "#framework";
import { NetUtil } from "#net";
import { AdvertGate } from "#platform";
import { c2s_proto_id } from "#protocol";
import { type GemInlaySlotData, UNLOCK_BY_ADVERT } from "./gemParts";

/** Answers taps on locked sockets. After an advert the request goes out even when the screen has closed. */
export class SocketUnlocker {
  private readonly adverts = new AdvertGate();

  constructor(private readonly advertScene: string) {}

  readonly onClickLock = async ({ posType, index, unlockType }: GemInlaySlotData): Promise<void> => {
    const socket = { pos_type: posType, index };
    if (unlockType !== UNLOCK_BY_ADVERT) toast("孔位未解锁");
    else if (await this.adverts.watch(this.advertScene, c2s_proto_id.c2s_ad_unlock_gem_inlay_pos, socket)) {
      NetUtil.send(c2s_proto_id.c2s_ad_unlock_gem_inlay_pos, socket);
    }
  };
}
