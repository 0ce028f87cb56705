import { PlayerPrefService, ResourceId, SysAdTimesId } from "#data";
import { Context, ModelBase, Observable } from "#framework";
import { longToNumber } from "#protocol";
import { openAdGetReward } from "#screens/welfare/adGetReward/openAdGetReward";

/** What the header says about the player. Until his data has come it keeps what it says. */
export class MainUIModel extends ModelBase {
  readonly nickName = new Observable("玩家昵称");
  /** Diamonds. */
  readonly res2 = new Observable(0);
  readonly lv = new Observable(0);
  readonly fightPower = new Observable(0);
  /** The screen opens one answer ahead of the player's data. */
  readonly isAwaitingPlayer = new Observable(true);

  refreshAll(): void {
    const { player } = this;
    if (!player) return;
    this.isAwaitingPlayer.value = false;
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
    openAdGetReward(SysAdTimesId.AdResourceDiamond);
  }

  private get player() {
    return Context.requireService(PlayerPrefService).playerModel;
  }
}
