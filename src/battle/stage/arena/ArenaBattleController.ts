/*
 * Leads a duel from entry to result. enterArena does the waiting part, with area, map and
 * duellists loaded behind a transition, and ends by creating the duel record. updateArenaBattle
 * then moves that record on by frame time. The scene version ties both together: the entry
 * compares it after its waits, and a duel from another version is no longer updated. The record
 * outlives the result and stays until reset or the next duel.
 */
import { HealthComponent } from "#battle/world";
import { type ArenaAreaRow, TableReaderService } from "#data";
import type { Entity } from "#ecs";
import { clock } from "#engine";
import { Context, EventTrigger, GameEvent, logger, ViewKeys } from "#framework";
import type { s2c_arena_challenge } from "#protocol";
import { normalizeArenaDefenseDecaySchedule } from "./ArenaDefenseDecay";
import type { ArenaHost } from "./ArenaHost";
import { ArenaHud } from "./ArenaHud";
import { DuelDecay } from "./DuelDecay";

const log = logger("ArenaBattleController");

const COUNTDOWN_SEC = 3;
/** Leaves time for the death animation. */
const ARENA_DEATH_RESULT_DELAY_SEC = 2;
const DEFAULT_TIME_LIMIT_SEC = 60;
const MIN_TIME_LIMIT_SEC = 1;

/** One duel, from the start of its countdown. */
interface Duel {
  /**
   * Runs from left to right. updateArenaBattle does nothing for a reported duel, so the result
   * goes out once.
   */
  phase: "countdown" | "fighting" | "decided" | "reported";
  readonly sceneVersion: number;
  readonly playerEntity: Entity | null;
  readonly enemyEntity: Entity | null;
  readonly hud: ArenaHud;
  readonly decay: DuelDecay;
  readonly timeLimit: number;
  timeLeft: number;
  countdownLeft: number;
  resultDelayLeft: number;
  resultWin: boolean;
}

/** Runs an arena duel: its entry, the countdown, the clock with the decay of defence, and the result. */
export class ArenaBattleController {
  private duel: Duel | null = null;

  constructor(private readonly host: ArenaHost) {}

  get active(): boolean {
    return this.duel !== null;
  }

  /** Nobody acts before the countdown has ended or after the duel is decided. */
  get actionLocked(): boolean {
    // Without a duel, as while the first entry still loads, the arena node decides.
    return this.duel ? this.duel.phase !== "fighting" : this.host.getArenaNodeActive();
  }

  reset(): void {
    this.duel = null;
  }

  /** Never rejects. An entry that a newer scene overtakes stops and leaves the screens to that one. */
  async enterArena(data: s2c_arena_challenge, areaId: number): Promise<void> {
    // Taken before the first wait, or a scene that starts meanwhile would go unnoticed.
    const version = this.host.getSceneVersion();
    try {
      // 0, NaN and negative numbers become area 1.
      await this.enter(data, Math.max(1, areaId || 1), version);
    } catch (error) {
      log.warn("enter arena battle flow failed:", error);
      if (this.host.getSceneVersion() === version) this.host.abandonEntry();
    }
  }

  /** @param dt frame time after slow motion */
  updateArenaBattle(dt: number): void {
    const { duel } = this;
    if (!duel || duel.sceneVersion !== this.host.getSceneVersion()) return;
    if (duel.phase === "countdown") this.countDown(duel, dt);
    else if (duel.phase === "fighting") this.fight(duel, dt);
    else if (duel.phase === "decided") this.awaitResult(duel, dt);
  }

  private async enter(data: s2c_arena_challenge, areaId: number, version: number): Promise<void> {
    const { host } = this;
    const overtaken = () => host.getSceneVersion() !== version;

    // 1. The transition covers everything before the scene is touched.
    await Promise.all([host.getContainerReady(), host.showBattleTransition()]);
    if (overtaken()) return;
    // Taken before the loading, so that the time it needs counts towards the transition's minimum
    // duration.
    const visibleAtMs = clock.now();
    const area = await this.readArenaAreaConfig(areaId);
    if (overtaken()) return;

    // 2. Map and duellists.
    host.initArenaScene(areaId);
    this.renderArenaHud(area, area?.time_limit ?? DEFAULT_TIME_LIMIT_SEC).preloadDigits();
    // Not awaited yet, so the duellists and the map can load side by side.
    const duellists = host.createArenaPlayers(data, version);
    host.closeBattleEntryViews([ViewKeys.ArenaView, ViewKeys.MainUI]);
    await Promise.all([host.getMapReady(), duellists]);
    if (overtaken()) return;

    // 3. The transition gives way to the skill bar.
    await host.waitBattleTransitionMinDuration(visibleAtMs);
    if (overtaken()) return;
    await host.hideBattleTransition();
    if (overtaken()) return;
    await host.openBattleControlView();
    if (!overtaken()) this.startArenaCountdown(area, version);
  }

  /**
   * A failed read gives null, and the duel then goes on with default values.
   */
  private async readArenaAreaConfig(areaId: number): Promise<ArenaAreaRow | null> {
    try {
      return await Context.requireService(TableReaderService).readOne("base_arena_area", "id", areaId);
    } catch (error) {
      log.warn("read arena area config failed:", `areaId=${areaId}`, error);
      return null;
    }
  }

  /**
   * An entry calls this before the loading and again when the countdown starts, then with the
   * checked time limit.
   */
  private renderArenaHud(area: ArenaAreaRow | null, seconds: number): ArenaHud {
    const hud = new ArenaHud(this.host.getArenaHudLabels());
    hud.showName(area);
    hud.showTime(seconds);
    hud.showCountdown(COUNTDOWN_SEC);
    return hud;
  }

  private startArenaCountdown(area: ArenaAreaRow | null, sceneVersion: number): void {
    const { host } = this;
    // 0, an absent value or one that is no number gives 60; 0.5 and negative numbers give 1.
    const timeLimit = Math.max(MIN_TIME_LIMIT_SEC, Number(area?.time_limit) || DEFAULT_TIME_LIMIT_SEC);
    // Both are kept for the whole duel. A null counts as dead, so a missing opponent means a win
    // in the first frame of the fight.
    const playerEntity = host.getPlayerEntity();
    const enemyEntity = host.getArenaEnemyEntity();
    this.duel = {
      phase: "countdown",
      sceneVersion,
      playerEntity,
      enemyEntity,
      hud: this.renderArenaHud(area, timeLimit),
      decay: new DuelDecay(normalizeArenaDefenseDecaySchedule(area?.def_down), playerEntity, enemyEntity),
      timeLimit,
      timeLeft: timeLimit,
      countdownLeft: COUNTDOWN_SEC,
      resultDelayLeft: 0,
      resultWin: false,
    };
    host.setBattleUpdatePaused(false);
    // The battle runs during the countdown while the opponent is held; countDown wakes it.
    host.setArenaEnemyDormant(true);
    host.syncArenaCameraToArenaCenter();
  }

  private countDown(duel: Duel, dt: number): void {
    this.host.syncArenaCameraToArenaCenter();
    // Time beyond the countdown goes to the fight: with 0.5 left and a dt of 2.5, the surplus is
    // 2. While it is negative, its opposite is the time still left.
    const surplus = dt - duel.countdownLeft;
    duel.countdownLeft = Math.max(0, -surplus);
    duel.hud.showCountdown(duel.countdownLeft);
    if (duel.countdownLeft > 0) return;
    duel.phase = "fighting";
    this.host.setBattleUpdatePaused(false);
    this.host.setArenaEnemyDormant(false);
    if (surplus > 0) this.fight(duel, surplus);
  }

  private fight(duel: Duel, dt: number): void {
    duel.timeLeft = Math.max(0, duel.timeLeft - dt);
    duel.hud.showTime(duel.timeLeft);
    // The opponent first: when both fall in one frame, the player wins.
    const won = this.isDead(duel.enemyEntity);
    if (won || this.isDead(duel.playerEntity)) {
      this.finishArenaBattle(duel, won);
      return;
    }
    // Takes the total elapsed time, not the frame's share. It is skipped once someone has fallen,
    // but still runs in the frame that uses up the clock.
    duel.decay.advanceTo(duel.timeLimit - duel.timeLeft);
    // Exactly 0 is reached, because the subtraction above is held there. Running out of time is a
    // loss.
    if (duel.timeLeft === 0) this.finishArenaBattle(duel, false);
  }

  private isDead(entity: Entity | null): boolean {
    if (!entity || !this.host.isEntityAlive(entity)) return true;
    // Without a HealthComponent the entity counts as alive, as undefined is not false.
    return entity.getComponent(HealthComponent)?.isAlive() === false;
  }

  private finishArenaBattle(duel: Duel, win: boolean): void {
    duel.phase = "decided";
    duel.resultWin = win;
    duel.resultDelayLeft = ARENA_DEATH_RESULT_DELAY_SEC;
    // The battle keeps running through the delay; awaitResult pauses it.
    this.host.setBattleUpdatePaused(false);
    this.host.setArenaEnemyDormant(true);
  }

  private awaitResult(duel: Duel, dt: number): void {
    duel.resultDelayLeft -= dt;
    if (duel.resultDelayLeft > 0) return;
    // Set before the dispatch, so a listener that triggers another update can't cause a second
    // result.
    duel.phase = "reported";
    this.host.setBattleUpdatePaused(true);
    EventTrigger.dispatch(GameEvent.BattleEnd, { win: duel.resultWin });
  }
}
