import { PlayerPrefService } from "#data";
import { timers } from "#engine";
import { Context, EventTrigger, GameEvent, logger, ViewKeys, ViewService } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, numberToLong } from "#protocol";
import type { AdJumpTipParam, AdJumpTipResult } from "./adJumpTip/AdJumpTipModel";

const log = logger("AdSkipService");

/** No advert is needed, the advert is to play, or the player wants neither. */
export type SkipOutcome = "skip" | "advert" | "declined";

const OUTCOMES: Record<AdJumpTipResult, SkipOutcome> = { ticket: "skip", watch: "advert", close: "declined" };
const USED = 1;

/** Lets the player have the reward of an advert without watching it, by his privilege or for a ticket. */
export class AdSkipService {
  /** How long the use of a ticket waits for the server. */
  static readonly USE_ITEM_TIMEOUT_MS = 5000;

  private _lastUse: Promise<unknown> = Promise.resolve();
  /** How many tickets the player had before a use that granted nothing; 0 without such a use. */
  private _countBeforeFailedUse = 0;

  canSkipAd(): boolean {
    return this.player?.canSkipAd() ?? false;
  }

  hasAdPrivilege(): boolean {
    return this.player?.hasAdPrivilege() ?? false;
  }

  hasSkipTicket(): boolean {
    return this.player?.hasSkipTicket() ?? false;
  }

  getSkipTicketCount(): number {
    return this.player?.getSkipTicketCount() ?? 0;
  }

  /**
   * Spends one ticket. True when the server has taken it; a ticket that it takes too late pays for the next advert.
   *
   * The answers don't say to which request they belong, so one use waits for the end of the one before.
   */
  useSkipTicket(): Promise<boolean> {
    const use = this._lastUse.then(() => this.spendTicket());
    this._lastUse = use.catch(() => {});
    return use;
  }

  /** Asks the player only when there is something to choose. */
  async tryShowSkipPopup(_scene: string): Promise<SkipOutcome> {
    if (this.hasAdPrivilege() || this.redeemLateTicket()) return "skip";
    const screens = Context.getService(ViewService);
    if (!this.hasSkipTicket() || !screens) return "advert";

    let onResult!: AdJumpTipParam["onResult"];
    const answer = new Promise<AdJumpTipResult>((resolve) => {
      onResult = resolve;
    });
    try {
      await screens.openUI(ViewKeys.AdJumpTipView, { onResult });
    } catch (error) {
      log.warn("打开免广告弹窗失败:", error);
      return "advert";
    }
    return OUTCOMES[await answer];
  }

  private async spendTicket(): Promise<boolean> {
    const id = this.player?.getSkipTicketItemId() ?? 0;
    if (id <= 0) return false;
    const count = this.getSkipTicketCount();
    const answer = this.waitForUseAnswer();
    const request = { id: numberToLong(id), num: 1 };
    NetUtil.send(c2s_proto_id.c2s_use_item, request);
    const isUsed = await answer;
    // Sent after the wait has ended, it would cost the ticket and grant nothing.
    NetUtil.withdraw(request);
    this._countBeforeFailedUse = isUsed ? 0 : count;
    return isUsed;
  }

  /** True, once, when the server has taken a ticket whose answer came too late or never. */
  private redeemLateTicket(): boolean {
    if (this.getSkipTicketCount() >= this._countBeforeFailedUse) return false;
    this._countBeforeFailedUse = 0;
    return true;
  }

  private waitForUseAnswer(): Promise<boolean> {
    return new Promise((resolve) => {
      const listener = { destroy() {} };
      const end = (used: boolean) => {
        EventTrigger.off(GameEvent.UseItemResult, onAnswer, listener);
        timeout.cancel();
        resolve(used);
      };
      const onAnswer = ({ ret }: { ret: number }, errorCode = 0) => end(errorCode === 0 && ret === USED);
      const timeout = timers.after(AdSkipService.USE_ITEM_TIMEOUT_MS, () => end(false));
      EventTrigger.on(GameEvent.UseItemResult, onAnswer, listener);
    });
  }

  private get player(): PlayerPrefService | null {
    return Context.getService(PlayerPrefService);
  }
}
