import { PlayerPrefService, type WelfareId } from "#data";
import { Context } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

/** Asks for a gift. The reply does not name it, so the player state remembers which one it was. */
export function claimWelfare(id: WelfareId): void {
  Context.requireService(PlayerPrefService).recordWelfareRewardRequest(id);
  NetUtil.send(c2s_proto_id.c2s_welfare_reward, { base_id: id });
}

/** A gift that the server has not listed cannot be claimed. */
export const canClaimWelfare = (id: WelfareId): boolean =>
  Context.requireService(PlayerPrefService).canReceiveShareReward(id);
