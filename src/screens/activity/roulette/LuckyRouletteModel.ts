/*
 * Keeps the state of the wheel and sends its requests. An info record replaces the slots and the
 * count until the grand prize, while a draw result swaps in just the slots it names. Tickets are
 * not stored here but read from the player's items at each access.
 */
import { ItemId, PlayerPrefService, SysAdTimesId } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil, RequestGuard } from "#net";
import {
  c2s_proto_id,
  type s2c_lucky_roulette_draw,
  type s2c_lucky_roulette_info,
  type t_lucky_roulette,
} from "#protocol";
import { openAdGetReward } from "#screens/welfare/adGetReward/openAdGetReward";

const byIndex = (a: t_lucky_roulette, b: t_lucky_roulette): number => (a.index ?? 0) - (b.index ?? 0);

/** The slots of the wheel, the tickets, and the draws until the grand prize. */
export class LuckyRouletteModel extends ModelBase {
  static readonly DRAW_TICKET_BASE_ID = ItemId.RouletteTicket;
  static readonly DRAW_REQUEST_GUARD_MS = 800;

  /** In the order of their `index`. */
  list: t_lucky_roulette[] = [];
  guaranteeTimes = 0;

  /**
   * Holds back a repeated draw for 800 ms, with separate keys for single and ten draws.
   */
  private readonly guard = new RequestGuard();

  get ticketCount(): number {
    return Context.requireService(PlayerPrefService).getItemAmount(LuckyRouletteModel.DRAW_TICKET_BASE_ID);
  }

  requestInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_lucky_roulette_info, {});
  }

  requestDraw(wanted: number): void {
    // Any number but 10 counts as a single draw.
    const times = wanted === 10 ? 10 : 1;
    if (this.ticketCount < times) {
      this.showToast("抽奖券不足");
    } else if (this.guard.tryCooldown(`lucky_roulette_draw_${times}`, LuckyRouletteModel.DRAW_REQUEST_GUARD_MS)) {
      NetUtil.send(c2s_proto_id.c2s_lucky_roulette_draw, { times });
    }
  }

  applyInfo({ list = [], times = 0 }: s2c_lucky_roulette_info): void {
    // Sorts a copy, so the record's own array keeps its order.
    this.list = [...list].sort(byIndex);
    this.guaranteeTimes = times;
  }

  /** Each drawn slot takes the place of the one with its index. */
  applyDraw({ list = [], times = this.guaranteeTimes }: s2c_lucky_roulette_draw): void {
    this.guaranteeTimes = times;
    // A draw without slots has still updated the count above, but leaves the wheel as it is.
    if (list.length === 0) return;
    // The Map keeps the last entry of an index: slots 1, 2, 3 with a draw of 3, 3 stay three.
    const placed = [...this.list, ...list].filter(({ index = 0 }) => index > 0);
    this.list = [...new Map(placed.map((slot) => [slot.index, slot])).values()].sort(byIndex);
  }

  openAdGetReward(): void {
    openAdGetReward(SysAdTimesId.AdItem110003);
  }
}
