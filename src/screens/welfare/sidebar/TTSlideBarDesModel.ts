import { PlayerPrefService, WelfareId } from "#data";
import { Context, ModelBase } from "#framework";
import { claimWelfare } from "#platform";

/** The gift of the Douyin sidebar, in two steps: the visit, then the gift itself. */
export class TTSlideBarDesModel extends ModelBase {
  private readonly player = Context.requireService(PlayerPrefService);

  get isClaimable(): boolean {
    return this.player.canReceiveSidebarReward();
  }

  get isReceived(): boolean {
    return this.player.isSidebarRewardReceived();
  }

  requestOpenSidebar(): void {
    claimWelfare(WelfareId.SidebarClick);
  }

  requestReward(): void {
    claimWelfare(WelfareId.SidebarReward);
  }
}
