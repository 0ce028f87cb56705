import {
  BattleSlowMotion,
  BattleSystem,
  isAlive,
  MonsterType,
  type StageMachine,
  type StageStatus,
  TransformComponent,
} from "#battle/world";
import type { WaveRow } from "#data";
import type { Entity } from "#ecs";
import { clock, view } from "#engine";
import { EventTrigger, GameEvent, logger } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, type t_dungeon_monster } from "#protocol";
import { EPSILON } from "../control/steering";
import {
  BOSS_CLEAR_SLOW_MOTION_SEQUENCE,
  ROOM_WIDTH_FALLBACK,
  STAGE_EXTRA_MONSTER_LEFT_OFFSET,
  WIN_RESULT_DELAY_SEC,
} from "./config";
import { Encounter, type Room } from "./Encounter";
import { StagePlan, type StageTable } from "./StagePlan";
import { buildSpawnQueue } from "./spawnQueue";

const log = logger("WaveSpawnSystem");

/** A hero this close to the wall stands at it. */
const WALL_MARGIN = 1;
const NOBODY: readonly Entity[] = [];

/**
 * Runs a main stage or a dungeon floor: the hero walks from room to room, each room holds a wave, and after the last one
 * comes the win or the offer of the chase monster. A loss is raised by `PlayerDeathSystem`.
 */
export class WaveSpawnSystem extends BattleSystem implements StageMachine {
  status: StageStatus = "loading";
  currentWaveIndex = -1;
  /** The battle's row could not be loaded: the machine has ended without a result. */
  loadFailed = false;
  readonly reportedWaveIds = new Set<number>();
  /** The chase monster once it has fallen, else 0. */
  readonly slainChaser = { monsterId: 0 };

  private plan = new StagePlan();
  private loading: Promise<void> | null = null;
  private encounter: Encounter | null = null;
  private spawnY = 0;
  private roomWidth = ROOM_WIDTH_FALLBACK;
  /** On the wall clock, which neither slow motion nor a pause holds back. */
  private resultDueAtMs = 0;
  private chaseOffered = false;

  get totalWaves(): number {
    return this.plan.waves.length;
  }

  /** A new list for every battle. */
  get waveConfigs(): readonly WaveRow[] {
    return this.plan.waves;
  }

  get bossWaveIds(): readonly number[] {
    return this.plan.bossWaveIds;
  }

  get isBossWave(): boolean {
    return this.currentWaveIndex >= Math.max(0, this.totalWaves - this.bossWaveIds.length);
  }

  /** Those that the boss bar may come to show. */
  get bossNames(): string[] {
    return this.plan.monsters.filter(({ type }) => type === MonsterType.Boss).map(({ name }) => name);
  }

  /** From the offer of the chase monster on, the stage is won whatever happens to the hero. */
  get isStageExtraRewardPhase(): boolean {
    return this.chaseOffered && this.status !== "ended";
  }

  private get isFighting(): boolean {
    return this.status === "fighting" || this.status === "extra_fighting";
  }

  /** Touches no entity: the units of the battle before are the scene's to remove. */
  resetForBattle(
    classId: number,
    spawnY: number,
    configTable: StageTable = "base_class",
    serverMonsters?: readonly t_dungeon_monster[] | null,
    stageMonsterId = 0,
  ): void {
    BattleSlowMotion.clear();
    this.plan = new StagePlan(classId, configTable, serverMonsters ?? [], stageMonsterId);
    this.status = "loading";
    this.currentWaveIndex = -1;
    this.loadFailed = false;
    this.loading = null;
    this.encounter?.close();
    this.encounter = null;
    this.reportedWaveIds.clear();
    this.slainChaser.monsterId = 0;
    this.spawnY = spawnY;
    this.roomWidth = view.width > 0 ? view.width : ROOM_WIDTH_FALLBACK;
    this.chaseOffered = false;
  }

  /** Never rejects: see `loadFailed`. */
  preloadConfiguredBattleResources(): Promise<void> {
    if (this.plan.classId > 0) this.loading ??= this.load(this.plan);
    return this.loading ?? Promise.resolve();
  }

  override process(): void {
    if (!this.loading && this.plan.classId > 0) void this.preloadConfiguredBattleResources();
    if (this.status !== "ended" && this.status !== "all_cleared" && this.isHeroDead()) {
      this.end();
      return;
    }
    // Also after the hero's death: those who are on their way still arrive.
    this.encounter?.advanceQueue();
    if (this.status === "idle") this.walkToNextRoom();
    else if (this.status === "fighting") this.fightWave();
    else if (this.status === "all_cleared") this.awaitResult();
    else if (this.status === "extra_fighting" && this.encounter?.isCleared) this.winChase();
  }

  override onDestroy(): void {
    this.encounter?.close();
  }

  startStageExtraMonsterFight(): void {
    if (this.status !== "extra_choice") return;
    const x = (this.heroX() ?? this.plan.triggerXOf(this.currentWaveIndex)) - STAGE_EXTRA_MONSTER_LEFT_OFFSET;
    this.encounter = new Encounter(this.battle, this.plan, this.roomAt(x));
    if (this.battle.enenyLayerNode && this.encounter.spawn(this.plan.stageMonsterId, x)) this.status = "extra_fighting";
    else this.win();
  }

  skipStageExtraMonster(): void {
    if (this.status === "extra_choice") this.win();
  }

  isPlayerBlockedByRoomBoundary(player: Entity, dirX: number): boolean {
    if (!this.isFighting || !this.encounter || dirX >= -EPSILON) return false;
    return (player.getComponent(TransformComponent)?.position.x ?? 0) <= this.encounter.wallX + WALL_MARGIN;
  }

  isCurrentWaveEnemy(entity: Entity | null): boolean {
    return this.isFighting && isAlive(entity) && this.encounter?.has(entity) === true;
  }

  /** The list is reused: do not keep it. */
  getAliveCurrentWaveEnemies(): readonly Entity[] {
    return this.isFighting && this.encounter ? this.encounter.aliveMonsters() : NOBODY;
  }

  private async load(plan: StagePlan): Promise<void> {
    try {
      await plan.load();
      if (plan !== this.plan || this.status !== "loading") return;
      this.currentWaveIndex = plan.resumeWaveIndex - 1;
      this.status = "idle";
    } catch (error) {
      log.error("配置加载失败:", error);
      if (plan !== this.plan) return;
      this.loadFailed = true;
      this.end();
    }
  }

  private walkToNextRoom(): void {
    const hero = this.battle.playerEntity;
    const next = this.currentWaveIndex + 1;
    if (!hero) return;
    if (next >= this.totalWaves) this.enterAllCleared();
    else if ((hero.getComponent(TransformComponent)?.position.x ?? 0) >= this.plan.triggerXOf(next))
      this.enterRoom(next);
  }

  private enterRoom(waveIndex: number): void {
    const { plan } = this;
    const wave = plan.waves[waveIndex];
    const queue = buildSpawnQueue(wave, plan.serverMonstersOf(wave));
    this.currentWaveIndex = waveIndex;
    this.status = "fighting";
    this.encounter = new Encounter(this.battle, plan, this.roomAt(plan.triggerXOf(waveIndex)), wave.id, queue);
    this.encounter.advanceQueue();
  }

  private fightWave(): void {
    const encounter = this.encounter!;
    encounter.holdAtWall(this.battle.playerEntity);
    if (!encounter.isCleared) return;
    encounter.close();
    if (this.isBossWave) BattleSlowMotion.beginSequence(BOSS_CLEAR_SLOW_MOTION_SEQUENCE, "boss_wave_clear");
    this.reportPassedWave(this.plan.waves[this.currentWaveIndex].id);
    if (this.currentWaveIndex === this.totalWaves - 1) this.enterAllCleared();
    else this.status = "idle";
  }

  private reportPassedWave(waveId: number): void {
    if (!this.plan.isMainStage || !waveId || this.reportedWaveIds.has(waveId)) return;
    this.reportedWaveIds.add(waveId);
    NetUtil.send(c2s_proto_id.c2s_pass_waves_id, { base_id: waveId });
  }

  private winChase(): void {
    this.slainChaser.monsterId = this.plan.stageMonsterId;
    this.enterAllCleared();
  }

  private enterAllCleared(): void {
    this.status = "all_cleared";
    this.resultDueAtMs = clock.now() + WIN_RESULT_DELAY_SEC * 1000;
  }

  private awaitResult(): void {
    if (clock.now() < this.resultDueAtMs) return;
    const monsterId = this.plan.stageMonsterId;
    if (monsterId === 0 || this.chaseOffered || this.isHeroDead()) {
      this.win();
      return;
    }
    this.status = "extra_choice";
    this.chaseOffered = true;
    EventTrigger.dispatch(GameEvent.StageExtraMonsterReady, { monsterId });
  }

  private win(): void {
    this.end();
    EventTrigger.dispatch(GameEvent.BattleEnd, { win: true });
  }

  private end(): void {
    this.status = "ended";
    this.encounter?.close();
  }

  private roomAt(centerX: number): Room {
    return { centerX, width: this.roomWidth, y: this.spawnY };
  }

  private heroX(): number | undefined {
    return this.battle.playerEntity?.getComponent(TransformComponent)?.position.x;
  }

  /** A hero whose body has been removed, and its health with it, counts as dead too. */
  private isHeroDead(): boolean {
    const hero = this.battle.playerEntity;
    return hero !== null && !isAlive(hero);
  }
}
