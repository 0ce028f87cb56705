/*
 * Keeps the state of the gem shop and turns it into texts that the page observes. Tables and
 * server records arrive independently; each arrival updates the fields and then rewrites the
 * progress and the free buttons. A draw passes through refusalOf, which combines the request
 * guard, the allowance and the price, and is sent only if nothing speaks against it. The
 * countdowns depend on the clock, so tick has to be called repeatedly.
 */
import { type GemShopRow, PlayerPrefService, ResourceId, SysAdTimesId, TableReaderService } from "#data";
import { Context, DateUtil, ModelBase, Observable, timestampToMs } from "#framework";
import { NetUtil, RequestGuard } from "#net";
import { c2s_proto_id, type s2c_gem_shop_info } from "#protocol";

const DRAW_REQUEST_GUARD_MS = 800;
/**
 * The draw's id is appended, so each kind of draw has its own cooldown.
 */
const DRAW_REQUEST_KEY_PREFIX = "gem_shop:draw:";
const DRAW_COST_RESOURCE_ID = ResourceId.Diamond;
const FREE = "免费抽取";

/** Rows of `base_gem_shop`. */
export enum GemDraw {
  FreeThree = 1,
  PaidThree = 2,
  AdvertTen = 3,
  PaidTen = 4,
}

/** What stands between the player and the next draw of one kind, apart from its price. */
interface Allowance {
  /** Draws left today; infinite without a limit. */
  left: number;
  waitMs: number;
}

/** The gem pool, the countdowns of the free draws, and the checks before a draw is asked for. */
export class GemShopModel extends ModelBase {
  readonly barProgress = new Observable(0);
  readonly lvText = new Observable("Lv.1");
  readonly progressText = new Observable("0/0");
  readonly threeFreeLabelText = new Observable(FREE);
  readonly threeFreeLeftTimeText = new Observable("剩余次数:0");
  readonly threePayLabelText = new Observable("0");
  readonly tenFreeLabelText = new Observable(FREE);
  readonly tenFreeLeftTimeText = new Observable("剩余次数:0");
  readonly tenPayLabelText = new Observable("0");

  private readonly player = Context.requireService(PlayerPrefService);
  private readonly requestGuard = new RequestGuard();
  /**
   * Empty until init has read the tables; until then every draw is refused for want of a row.
   */
  private drawRows = new Map<number, GemShopRow>();
  /** The experience needed to leave each pool level. */
  private neededExp = new Map<number, number>();
  private advertsPerDay = 0;
  private pool = { lv: 1, exp: 0 };
  private freeThree = { used: 0, nextAtMs: 0 };

  async init(): Promise<void> {
    const tables = Context.requireService(TableReaderService);
    const [draws, levels, advertsPerDay] = await Promise.all([
      tables.read("base_gem_shop"),
      tables.read("base_gem_pool_lv"),
      this.player.getSysAdTimesLimit(SysAdTimesId.GemShopAdTenDraw),
    ]);
    // The three assignments come after the common await, so no refresh sees only some of the
    // tables.
    this.drawRows = new Map(draws.map((row) => [row.id, row]));
    this.neededExp = new Map(levels.map(({ pool_lv, exp }) => [pool_lv, exp]));
    this.advertsPerDay = advertsPerDay;
    this.threePayLabelText.value = String(this.drawRows.get(GemDraw.PaidThree)?.cost ?? 0);
    this.tenPayLabelText.value = String(this.drawRows.get(GemDraw.PaidTen)?.cost ?? 0);
    // A server record may have been applied while the tables were loading; these calls redo its
    // texts with the real limits and level needs.
    this.refreshProgress();
    this.tick();
  }

  requestInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_gem_shop_info, {});
  }

  applyGemShopInfo(info: s2c_gem_shop_info | undefined): void {
    if (!info) return;
    // Defaults replace only undefined, so a record with just exp keeps the level, and an exp of 0
    // is taken over.
    const { lv = this.pool.lv, exp = this.pool.exp, free_three_times: used, free_three_timestamp: nextAt } = info;
    this.pool = { lv, exp };
    // The counter and the time are replaced together: if only the time comes, used becomes 0. A
    // record with neither leaves both alone.
    if (used !== undefined || nextAt !== undefined) {
      this.freeThree = { used: Math.max(0, used ?? 0), nextAtMs: timestampToMs(nextAt) };
    }
    this.refreshProgress();
    this.tick();
  }

  /** Brings both free buttons up to date with the clock and the counters. */
  tick(): void {
    showAllowance(this.allowanceOf(GemDraw.FreeThree), this.threeFreeLabelText, this.threeFreeLeftTimeText);
    showAllowance(this.allowanceOf(GemDraw.AdvertTen), this.tenFreeLabelText, this.tenFreeLeftTimeText);
  }

  /** When the answer is false, the player has been told why. */
  checkDraw(draw: GemDraw): boolean {
    // Asks without sending or starting the cooldown, so it can be called ahead of the request
    // itself.
    const refusal = this.refusalOf(draw);
    if (!refusal) return true;
    this.tick();
    this.showToast(refusal);
    return false;
  }

  requestGemShopDraw(draw: GemDraw): void {
    if (!this.checkDraw(draw)) return;
    // Marked only after the check has passed, so a refused tap doesn't block the next one.
    this.requestGuard.markRequest(DRAW_REQUEST_KEY_PREFIX + draw);
    NetUtil.send(c2s_proto_id.c2s_gem_shop_draw, { base_id: draw });
  }

  /**
   * Returns the first reason that applies, or null when the draw may go ahead. The order decides
   * which toast the player sees: the cooldown comes before the used-up allowance, and that before
   * price or waiting time.
   */
  private refusalOf(draw: GemDraw): string | null {
    const row = this.drawRows.get(draw);
    if (!row) return "抽奖配置不存在";
    if (this.requestGuard.isCoolingDown(DRAW_REQUEST_KEY_PREFIX + draw, DRAW_REQUEST_GUARD_MS)) return "请求过于频繁";
    const { left, waitMs } = this.allowanceOf(draw);
    if (left <= 0) return "今日次数已用完";
    // A draw with a price is decided by the diamonds alone; the waiting time counts only for those
    // without one.
    if (row.cost > 0) return this.player.getResourceAmount(DRAW_COST_RESOURCE_ID) < row.cost ? "资源不足" : null;
    return waitMs > 0 ? `请在${formatCountdown(waitMs)}后再试` : null;
  }

  private allowanceOf(draw: GemDraw): Allowance {
    if (draw === GemDraw.AdvertTen) {
      // The smaller of the daily limit and the remaining count applies. A limit of 0 or less means
      // no limit, and so does the time before init has loaded it.
      const left = Math.min(this.advertsPerDay, this.player.getSysAdRemainTimes(SysAdTimesId.GemShopAdTenDraw));
      return { left: this.advertsPerDay > 0 ? left : Number.POSITIVE_INFINITY, waitMs: 0 };
    }
    const limit = this.drawRows.get(draw)?.buy_limit ?? 0;
    // Only the free draw of three has a counter and a next time; the paid ones are treated as
    // unused and ready.
    const { used, nextAtMs } = draw === GemDraw.FreeThree ? this.freeThree : { used: 0, nextAtMs: 0 };
    return {
      left: limit > 0 ? limit - used : Number.POSITIVE_INFINITY,
      waitMs: Math.max(0, nextAtMs - DateUtil.now()),
    };
  }

  private refreshProgress(): void {
    // A level without a row needs 0, like one that has no next level.
    const needed = Math.max(0, this.neededExp.get(this.pool.lv) ?? 0);
    const current = Math.max(0, this.pool.exp);
    this.lvText.value = `Lv.${Math.max(1, this.pool.lv)}`;
    this.progressText.value = `${current}/${needed}`;
    // With 12 of 20 the bar stands at 0.6, and surplus experience stops at 1. Where nothing is
    // needed, dividing would give NaN or Infinity, so the sign is used: full with any experience,
    // empty with none.
    this.barProgress.value = needed > 0 ? Math.min(current / needed, 1) : Math.sign(current);
  }
}

function showAllowance({ left, waitMs }: Allowance, label: Observable<string>, countLine: Observable<string>): void {
  // With no draws left and no waiting time this shows 00:00, and the line below then tells of the
  // next day.
  label.value = left > 0 && waitMs === 0 ? FREE : formatCountdown(waitMs);
  if (left === Number.POSITIVE_INFINITY) countLine.value = "不限次数";
  else countLine.value = left > 0 ? `剩余次数:${left}` : "次日0点刷新";
}

/** mm:ss, rounded up. */
function formatCountdown(ms: number): string {
  // Rounding up keeps 00:00 from showing while time remains: 200 ms gives 00:01. Minutes are not
  // split into hours, so an hour reads 60:00.
  const seconds = Math.ceil(ms / 1000);
  return [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, "0")).join(":");
}
