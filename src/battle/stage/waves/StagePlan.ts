import { SkeletonDataRegistry, UnitNodePool } from "#battle/world";
import {
  type MonsterRow,
  type NumericLoopStage,
  resolveNumericLoopStage,
  TableReaderService,
  type WaveRow,
} from "#data";
import { Context, logger } from "#framework";
import type { t_dungeon_monster } from "#protocol";
import { FIRST_WAVE_TRIGGER_DIST, WAVE_INTERVAL_PX } from "./config";
import { preloadSkillAssets } from "./unitAssets";

const TAG = "WaveSpawnSystem";
const log = logger(TAG);

export type StageTable = "base_class" | "base_dungeon";

/**
 * What one stage or dungeon battle consists of: its waves, their rooms and their monsters. Each battle has a plan of its
 * own, so a load that ends late cannot touch the next one.
 */
export class StagePlan {
  /** In fight order; empty until loaded. */
  waves: readonly WaveRow[] = [];
  bossWaveIds: readonly number[] = [];
  /** Set for a stage beyond the table, whose monsters grow with each lap. */
  numericLoop: NumericLoopStage | null = null;
  /** The first wave to fight: a dungeon goes on where monsters are left. */
  resumeWaveIndex = 0;
  /** The chase monster; 0 for none. */
  readonly stageMonsterId: number;

  private readonly serverMonsters: readonly t_dungeon_monster[];
  private readonly monsterRows = new Map<number, MonsterRow>();

  constructor(
    readonly classId = 0,
    readonly configTable: StageTable = "base_class",
    serverMonsters: readonly t_dungeon_monster[] = [],
    stageMonsterId = 0,
  ) {
    this.serverMonsters = serverMonsters.filter(
      ({ waves_id = 0, base_id = 0, hp = 0 }) => Math.min(waves_id, base_id, hp) > 0,
    );
    this.stageMonsterId = this.isMainStage ? Math.max(0, stageMonsterId || 0) : 0;
  }

  get isMainStage(): boolean {
    return this.configTable === "base_class";
  }

  /** Every kind that takes part; empty until loaded. */
  get monsters(): MonsterRow[] {
    return [...this.monsterRows.values()];
  }

  /** The centre of a wave's room, where the hero sets it off. */
  triggerXOf(waveIndex: number): number {
    return FIRST_WAVE_TRIGGER_DIST + Math.max(0, waveIndex - this.resumeWaveIndex) * WAVE_INTERVAL_PX;
  }

  /** The survivors of an earlier run, which take the place of the wave's own monsters. */
  serverMonstersOf(wave: WaveRow): t_dungeon_monster[] {
    return this.serverMonsters.filter(({ waves_id }) => waves_id === wave.id);
  }

  monsterRowOf(monsterId: number): MonsterRow | null {
    return this.monsterRows.get(monsterId) ?? null;
  }

  /** Loads everything that a spawn needs, so that none has to wait. Rejects when the battle's own row can't be read. */
  async load(): Promise<void> {
    const tables = Context.requireService(TableReaderService);
    this.numericLoop = await resolveNumericLoopStage(tables, this.configTable, this.classId, TAG);
    const rowId = this.numericLoop?.mappedClassId ?? this.classId;
    const row = await tables.readOne(this.configTable, "id", rowId);
    if (!row) throw new Error(`[${TAG}] ${this.configTable} 未找到 id=${rowId}`);

    const bossWaveIds = row.boss_waves ?? [];
    const waves = await loadWaves([...(row.waves_ids ?? []), ...bossWaveIds]);
    await this.loadMonsterRows(waves);
    const { monsters } = this;
    await Promise.all([
      UnitNodePool.getInstance().preload(),
      preloadSkillAssets(
        monsters.flatMap(({ skills }) => skills ?? []),
        (id, error) => log.warn("预加载怪物技能资源失败:", `id=${id}`, error),
      ),
      SkeletonDataRegistry.instance.preloadEnemies(monsters.map(({ model_id }) => model_id)),
    ]);

    this.waves = waves;
    this.bossWaveIds = bossWaveIds;
    this.resumeWaveIndex = Math.max(
      0,
      waves.findIndex((wave) => this.serverMonstersOf(wave).length > 0),
    );
  }

  /** Never rejects. */
  async loadMonsterRow(monsterId: number): Promise<MonsterRow | null> {
    try {
      const row = await Context.requireService(TableReaderService).readOne("base_monster", "id", monsterId);
      if (row) this.monsterRows.set(monsterId, row);
      else log.warn(`base_monster 未找到 id=${monsterId}`);
      return row;
    } catch (error) {
      log.error(`读取 base_monster 失败: id=${monsterId}`, error);
      return null;
    }
  }

  private async loadMonsterRows(waves: readonly WaveRow[]): Promise<void> {
    const named = [
      ...waves.flatMap(({ monster_id }) => monster_id ?? []),
      ...this.serverMonsters.map(({ base_id = 0 }) => base_id),
      this.stageMonsterId,
    ];
    const ids = [...new Set(named)].filter((id) => id > 0);
    await Promise.all(ids.map((id) => this.loadMonsterRow(id)));
    const missing = ids.filter((id) => !this.monsterRows.has(id));
    if (missing.length > 0) log.error("怪物配置缺失:", missing.join(","));
  }
}

async function loadWaves(ids: readonly number[]): Promise<WaveRow[]> {
  const waves: WaveRow[] = [];
  for (const id of ids) {
    const wave = await Context.requireService(TableReaderService).readOne("base_waves", "id", id);
    if (wave) waves.push(wave);
    else log.warn(`base_waves 未找到 id=${id}`);
  }
  return waves;
}
