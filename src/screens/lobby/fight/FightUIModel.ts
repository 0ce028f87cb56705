import { BattleEntry } from "#battle/driver";
import { PlayerPrefService, ResourceId, resolveHeroUpgradeConfig, TableReaderService } from "#data";
import { AutoBattle, Context, DateUtil, ModelBase, Observable } from "#framework";
import { NetUtil, RequestGuard } from "#net";
import { SdkService } from "#platform";
import { c2s_proto_id, type t_ad_box } from "#protocol";

const TAG = "FightUIModel";
/** Row of `base_const`: the stage at which the player is asked for a rating. */
const RATING_STAGE = 6;
const CAPPED = "已满级";

/** The price of the next step and what the player has of it. */
interface Growth {
  text: string;
  /** 0 to 1. */
  share: number;
  isPossible: boolean;
}

/** What the fight tab shows of the player, and what it asks of the server. */
export class FightUIModel extends ModelBase {
  static readonly START_FIGHT_REQUEST_KEY = "fight:start";

  readonly stageIdValue = new Observable("第一关");
  readonly expValue = new Observable("0/0");
  readonly expProgress = new Observable(0);
  readonly resValue = new Observable("0/0");
  readonly resProgress = new Observable(0);
  readonly showUpLvBtn = new Observable(false);
  readonly showSacrificeBtn = new Observable(true);
  readonly showOneKeyBreakBtn = new Observable(true);
  readonly showExpNode = new Observable(true);
  readonly autoBattleEnabled = new Observable(false);
  /** Whole seconds until the next automatic battle, 0 when none is waiting. */
  readonly autoBattleCountdown = new Observable(0);
  readonly requestGuard = new RequestGuard();

  refreshAll(): void {
    this.refreshPlayerSnapshot();
    this.refreshAutoBattleState();
    this.refreshLvAndExp();
  }

  refreshPlayerSnapshot(): void {
    if (!this.player) return;
    this.refreshStageId();
    this.refreshAutoBattleState();
  }

  refreshStageId(): void {
    if (this.player) this.stageIdValue.value = `第${this.player.stage_id ?? 1}关`;
  }

  refreshAutoBattleState(): void {
    this.autoBattleEnabled.value = Context.getService(AutoBattle)?.enabled ?? false;
  }

  updateAutoBattleCountdown(seconds: unknown): void {
    this.autoBattleCountdown.value = Math.max(0, Math.ceil(Number(seconds) || 0));
  }

  toggleAutoBattle(): boolean {
    const enabled = Context.getService(AutoBattle)?.toggle() ?? false;
    this.autoBattleEnabled.value = enabled;
    this.tellAutoBattle(enabled);
    return enabled;
  }

  /** Silent when it is so already. */
  setAutoBattleEnabled(enabled: boolean): void {
    const autoBattle = Context.getService(AutoBattle);
    if (!autoBattle) {
      this.autoBattleEnabled.value = false;
      return;
    }
    if (autoBattle.enabled === enabled) return;
    autoBattle.setEnabled(enabled);
    this.tellAutoBattle(enabled);
  }

  async refreshLvAndExp(): Promise<void> {
    if (!this.player) return;
    const [exp, res] = await Promise.all([this.growthOf("level"), this.growthOf("sacrifice")]);
    this.expProgress.value = exp.share;
    this.expValue.value = exp.text;
    this.resProgress.value = res.share;
    this.resValue.value = res.text;
    this.showUpLvBtn.value = exp.isPossible;
    this.showExpNode.value = !exp.isPossible;
    this.showSacrificeBtn.value = true;
    this.showOneKeyBreakBtn.value = !res.isPossible;
  }

  /** When the answer is false, the player has been told why. */
  async canOpenSacrificeUp(): Promise<boolean> {
    if (!this.player) return false;
    const price = await this.priceOf("sacrifice");
    const isEnough = price !== null && this.amountOf(ResourceId.Essence) >= price;
    if (!isEnough) this.showToast(price === null ? CAPPED : "装备精华不足");
    return isEnough;
  }

  /** @param adBox the offer; without it the stored one */
  async canShowAdBox(adBox?: t_ad_box | null): Promise<boolean> {
    const offer = adBox ?? Context.requireService(PlayerPrefService).adBox;
    if (!offer || (offer.end_timestamp ?? 0) <= Math.floor(DateUtil.now() / 1000)) return false;
    const id = offer.reward_base_id ?? 0;
    if (id <= 0) return false;
    return !!(await Context.requireService(TableReaderService).readOne("base_ad_box_reward", "id", id));
  }

  /** False when another battle is under way, or a start: that stays so until `resetStartFightRequest`. */
  startFight(): boolean {
    const { player } = this;
    if (!player || !this.requestGuard.tryPending(FightUIModel.START_FIGHT_REQUEST_KEY)) return false;
    if (BattleEntry.askForStage(player.stage_id ?? 1)) return true;
    this.resetStartFightRequest();
    this.showToast("请求过于频繁");
    return false;
  }

  resetStartFightRequest(): void {
    this.requestGuard.leavePending(FightUIModel.START_FIGHT_REQUEST_KEY);
  }

  requestMainStageReward(): void {
    NetUtil.send(c2s_proto_id.c2s_main_stage_reward, {});
  }

  requestAdBoxInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_ad_box_info, {});
  }

  /** The stage at which to ask for a rating, when that is now; else 0. Each won battle is asked about once. */
  async checkRatingTrigger(): Promise<number> {
    if (!Context.requireService(PlayerPrefService).consumeRatingCheck()) return 0;
    if (!Context.getService(SdkService)?.isTapTapPlatform()) return 0;
    const stage = this.player?.stage_id ?? 0;
    if (stage <= 0) return 0;
    const row = await Context.requireService(TableReaderService).readOne("base_const", "id", RATING_STAGE);
    return Number(row?.value) === stage ? stage : 0;
  }

  private get player() {
    return Context.requireService(PlayerPrefService).playerModel;
  }

  private async growthOf(kind: "level" | "sacrifice"): Promise<Growth> {
    const price = (await this.priceOf(kind)) ?? 0;
    const held = this.amountOf(kind === "level" ? ResourceId.Experience : ResourceId.Essence);
    if (price <= 0) return { text: CAPPED, share: held > 0 ? 1 : 0, isPossible: false };
    return { text: `${held}/${price}`, share: Math.min(held / price, 1), isPossible: held >= price };
  }

  /** Null when there is no next step. */
  private async priceOf(kind: "level" | "sacrifice"): Promise<number | null> {
    const { lv, sacrifice_lv } = this.player!;
    const tables = Context.requireService(TableReaderService);
    if (kind === "level") return (await resolveHeroUpgradeConfig(tables, kind, lv, TAG)).config?.cost_exp ?? null;
    return (await resolveHeroUpgradeConfig(tables, kind, sacrifice_lv, TAG)).config?.cost ?? null;
  }

  private amountOf(resource: ResourceId): number {
    return Context.requireService(PlayerPrefService).getResourceAmount(resource);
  }

  private tellAutoBattle(enabled: boolean): void {
    this.showToast(enabled ? "自动战斗已开启，5秒后开始下一轮" : "自动战斗已关闭");
  }
}
