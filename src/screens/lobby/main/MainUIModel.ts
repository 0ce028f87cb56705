import { PlayerPrefService, ResourceId, SysAdTimesId } from "#data";
import { Context, ModelBase, Observable, openScreen, ViewKeys } from "#framework";
import { longToNumber } from "#protocol";

declare module "#framework" {
  interface ScreenParams {
    AdGetRewardView: { SysAdTimesId?: SysAdTimesId };
  }
}

/** What the header says about the player. Until his data has come it keeps what it says. */
export class MainUIModel extends ModelBase {
  readonly nickName = new Observable("玩家昵称");
  /** Diamonds. */
  readonly res2 = new Observable(0);
  readonly lv = new Observable(0);
  readonly fightPower = new Observable(0);

  refreshAll(): void {
    const { player } = this;
    if (!player) return;
    this.nickName.value = player.nickName;
    this.refreshResources();
    this.refreshLv();
    this.refreshFight();
  }

  refreshResources(): void {
    const diamonds = this.player?.resourceList.find(({ id }) => id === ResourceId.Diamond);
    if (diamonds) this.res2.value = longToNumber(diamonds.num);
  }

  refreshLv(): void {
    if (this.player) this.lv.value = this.player.lv;
  }

  refreshFight(): void {
    if (this.player) this.fightPower.value = this.player.fight;
  }

  /** Diamonds for an advert. */
  openAdGetReward(): void {
    const left = Context.getService(PlayerPrefService)?.getSysAdRemainTimes(SysAdTimesId.AdResourceDiamond) ?? 0;
    if (left > 0) openScreen(ViewKeys.AdGetRewardView, { SysAdTimesId: SysAdTimesId.AdResourceDiamond });
    else this.showToast("今日次数已用完");
  }

  private get player() {
    return Context.getService(PlayerPrefService)?.playerModel;
  }
}
