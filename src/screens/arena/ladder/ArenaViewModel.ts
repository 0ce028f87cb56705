/*
 * Turns the arena model into texts and rows for the view and starts the actions that need more
 * than one step. The getters compute their result on each read, so the view must read them again
 * after a change. Area names and the peak check depend on the area table, which
 * ensureArenaAreaConfig has to load first. A row's challenge callback leads back to the model,
 * which holds the pending state.
 */
import { type ArenaAreaRow, PlayerPrefService, TableReaderService } from "#data";
import { clock } from "#engine";
import { BindModel, Context, formatClock, NumberUnitConverter, ViewModelBase } from "#framework";
import { c2s_proto_id, longToDecimalString, longToNumber, type t_arena_rank_elem } from "#protocol";
import { ArenaModel } from "./ArenaModel";

const PODIUM_PLACES = 3;
/**
 * An hour of local time, as setHours takes it.
 */
const SETTLEMENT_HOUR = 22;

export interface ArenaRankRowData {
  rank: number;
  roleName: string;
  fightText: string;
  equipBaseIds: readonly number[];
  equipAppearanceIds: readonly number[];
  isSelf: boolean;
  canChallenge: boolean;
  onChallenge?: () => void;
}

export interface ArenaMyRankData {
  rankText: string;
  roleName: string;
  fightText: string;
}

@BindModel(ArenaModel)
export class ArenaViewModel extends ViewModelBase<ArenaModel> {
  /**
   * Empty until the first successful read; until then names are blank and the peak area is 0.
   */
  private areas: readonly ArenaAreaRow[] = [];

  get areaId(): number {
    return this.model.arenaInfo?.area_id ?? 0;
  }

  get peakArenaAreaId(): number {
    // The area with the highest id counts as the peak. The leading 0 keeps an empty table from
    // giving minus infinity.
    return Math.max(0, ...this.areas.map(({ id }) => id));
  }

  get displayArenaAreaId(): number {
    return this.model.isPeakMode ? this.peakArenaAreaId : this.areaId;
  }

  get canRequestPeakRank(): boolean {
    // With area ids 1 to 4, a player in area 3 may ask, one in area 4 may not, and neither may one
    // whose area is still unknown (0).
    return this.areaId > 0 && this.areaId < this.peakArenaAreaId;
  }

  get arenaNameText(): string {
    return this.displayArea?.name ?? "";
  }

  get arenaTipText(): string {
    return this.displayArea?.tip ?? "";
  }

  get timesText(): string {
    const { times = 0, total_times = 0 } = this.model.arenaInfo ?? {};
    return `挑战次数：${times}/${total_times}`;
  }

  get adAddRemainTimesText(): string {
    return this.model.advertAttempts.text;
  }

  /** Until the next daily settlement, by the device's clock. */
  get countdownText(): string {
    const now = clock.now();
    const end = new Date(now);
    end.setHours(SETTLEMENT_HOUR, 0, 0, 0);
    // At exactly 22:00 the end equals now and moves to the next day, so the countdown does not
    // rest at zero. setDate also carries over the end of a month.
    if (end.getTime() <= now) end.setDate(end.getDate() + 1);
    // Rounded up, so half a second before the settlement still shows one second.
    return formatClock(Math.ceil((end.getTime() - now) / 1000));
  }

  get topRankList(): ArenaRankRowData[] {
    // Places go by position in the list, not by the rank field: of five entries, the first three
    // stand here and the last two in rankList.
    return this.model.currentRankList.slice(0, PODIUM_PLACES).map((entry) => this.buildRankUIData(entry));
  }

  get rankList(): ArenaRankRowData[] {
    return this.model.currentRankList.slice(PODIUM_PLACES).map((entry) => this.buildRankUIData(entry));
  }

  get myRankData(): ArenaMyRankData {
    // A rank of 0, or none at all, is shown as unranked.
    const rank = this.model.arenaInfo?.rank ?? 0;
    return {
      rankText: rank > 0 ? String(rank) : "未上榜",
      roleName: this.self?.nickName ?? "",
      fightText: NumberUnitConverter.formatGeneral(this.self?.fight ?? 0),
    };
  }

  /** Never rejects: without the table the areas have no names, and the next call tries again. */
  async ensureArenaAreaConfig(): Promise<void> {
    try {
      this.areas = await Context.requireService(TableReaderService).read("base_arena_area");
    } catch (error) {
      // Rows from an earlier successful read stay in use.
      this.logWarn("ArenaViewModel", "读取战区配置失败:", error);
    }
  }

  /** False, and told to the player, while a challenge is pending. */
  acceptsInput(): boolean {
    if (this.model.challengePending) this.showToast("挑战请求中");
    return !this.model.challengePending;
  }

  async watchAdvert(): Promise<void> {
    const { model } = this;
    const isEarned = await model.advertAttempts.earn("arena_watch_ad_times", c2s_proto_id.c2s_arena_watch_ad_times);
    // Sent only once earn has reported success; the model still makes its own attempts check
    // before sending.
    if (isEarned) model.requestWatchAdTimes();
  }

  /** The own ranking stays on screen until the reply arrives. */
  async askForPeakRank(): Promise<void> {
    // The table must come first: while it is empty the peak area is 0, and every player would be
    // turned away.
    await this.ensureArenaAreaConfig();
    if (this.canRequestPeakRank) this.model.requestPeakRankInfo();
    else this.showToast("已经是最高战区");
  }

  override dispose(): void {
    // Passes the end of the screen on, so that the challenge time-out is cancelled.
    this.model.dispose();
  }

  private get self() {
    return Context.requireService(PlayerPrefService).playerModel;
  }

  private get displayArea(): ArenaAreaRow | undefined {
    return this.areas.find(({ id }) => id === this.displayArenaAreaId);
  }

  private buildRankUIData(entry: t_arena_rank_elem): ArenaRankRowData {
    const { model } = this;
    // The entry carries a Long and the player's id is compared as a string, hence the decimal
    // form.
    const isSelf = longToDecimalString(entry.id) === this.self?.id;
    // The same condition shows the button and supplies the callback. The model checks the mode and
    // the pending flag again on the click, as a row may be older than the state.
    const canChallenge = !model.isPeakMode && !model.challengePending && entry.id !== undefined && !isSelf;
    return {
      rank: entry.rank ?? 0,
      roleName: entry.name ?? "",
      fightText: NumberUnitConverter.formatGeneral(longToNumber(entry.fight)),
      equipBaseIds: entry.equip_base_ids ?? [],
      equipAppearanceIds: entry.equip_appearance_ids ?? [],
      isSelf,
      canChallenge,
      onChallenge: canChallenge ? () => model.requestChallenge(entry.id) : undefined,
    };
  }
}
