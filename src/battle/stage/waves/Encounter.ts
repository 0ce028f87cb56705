import { type IGameSceneFacade, isAlive, NodeComponent, TransformComponent } from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import { GameUtil, logger } from "#framework";
import type { t_dungeon_monster } from "#protocol";
import { endRunAnimation, halt } from "../control/steering";
import {
  LEFT_SPAWN_OUTER_OFFSET,
  MAX_ALIVE_MONSTERS_PER_WAVE,
  MONSTER_ACTIVATE_INTERVAL_MAX_SEC,
  MONSTER_ACTIVATE_INTERVAL_MIN_SEC,
  RIGHT_SPAWN_OUTER_OFFSET,
  SPAWN_SPREAD_X,
} from "./config";
import type { StagePlan } from "./StagePlan";
import { spawnMonster } from "./spawnMonster";
import type { SpawnEntry } from "./spawnQueue";

const log = logger("WaveSpawnSystem");

export interface Room {
  readonly centerX: number;
  readonly width: number;
  /** The ground line. */
  readonly y: number;
}

/** The fight in one room, against a wave or the chase monster. The room has a wall on its left only. */
export class Encounter {
  readonly wallX: number;
  /** In order of their spawning; the dead leave at the next count. */
  private readonly monsters: Entity[] = [];
  private spawnTimerSec = 0;
  private closed = false;

  constructor(
    private readonly battle: IGameSceneFacade,
    private readonly plan: StagePlan,
    private readonly room: Room,
    private readonly waveId = 0,
    private readonly queue: SpawnEntry[] = [],
  ) {
    this.wallX = room.centerX - room.width / 2;
  }

  /** Every monster has entered and none is alive. */
  get isCleared(): boolean {
    return this.queue.length === 0 && this.aliveMonsters().length === 0;
  }

  has(entity: Entity): boolean {
    return this.monsters.includes(entity);
  }

  /** The encounter's own list: do not keep it. */
  aliveMonsters(): readonly Entity[] {
    const { monsters } = this;
    let count = 0;
    for (let i = 0; i < monsters.length; i++) if (isAlive(monsters[i])) monsters[count++] = monsters[i];
    if (count < monsters.length) monsters.length = count;
    return monsters;
  }

  /** The fight is over: a monster whose row arrives late stays away. */
  close(): void {
    this.closed = true;
  }

  /** Lets the next monster in when its pause has run. The pause stands still while the room is full. */
  advanceQueue(): void {
    if (this.queue.length === 0 || !this.battle.enenyLayerNode) return;
    if (this.aliveMonsters().length >= MAX_ALIVE_MONSTERS_PER_WAVE) return;
    this.spawnTimerSec -= ecsTime.delta;
    if (this.spawnTimerSec > 0) return;
    const entry = this.queue.shift()!;
    this.spawn(entry.monsterId, this.entranceOf(entry), entry.serverMonster);
    this.spawnTimerSec += GameUtil.getRandomFloat(MONSTER_ACTIVATE_INTERVAL_MIN_SEC, MONSTER_ACTIVATE_INTERVAL_MAX_SEC);
  }

  /** @returns false when the monster's row is missing; it is then asked for once more */
  spawn(monsterId: number, x: number, serverMonster?: t_dungeon_monster): boolean {
    const { plan, waveId } = this;
    const row = plan.monsterRowOf(monsterId);
    if (!row) {
      log.warn(`怪物生成失败，配置未加载: monsterId=${monsterId}, x=${x}`);
      void this.spawnWhenLoaded(monsterId, x, serverMonster);
      return false;
    }
    const { numericLoop } = plan;
    this.monsters.push(spawnMonster(this.battle, { row, x, y: this.room.y, waveId, numericLoop, serverMonster }));
    return true;
  }

  /** Puts a hero who has got behind the wall back at it. */
  holdAtWall(hero: Entity | null): void {
    const position = hero?.getComponent(TransformComponent)?.position;
    if (!hero || !position || position.x >= this.wallX) return;
    position.x = this.wallX;
    const node = hero.getComponent(NodeComponent)?.node;
    if (node) node.x = this.wallX;
    halt(hero);
    endRunAnimation(hero);
  }

  private async spawnWhenLoaded(monsterId: number, x: number, serverMonster?: t_dungeon_monster): Promise<void> {
    const row = await this.plan.loadMonsterRow(monsterId);
    if (row && !this.closed) this.spawn(monsterId, x, serverMonster);
  }

  /** On the right a fixed place beyond the room; on the left just off the screen, wherever the hero is. */
  private entranceOf({ fromRight, sideIndex }: SpawnEntry): number {
    const { centerX, width } = this.room;
    const spread = SPAWN_SPREAD_X * sideIndex;
    if (fromRight) return centerX + width + RIGHT_SPAWN_OUTER_OFFSET + spread;
    const heroX = this.battle.playerEntity?.getComponent(TransformComponent)?.position.x ?? this.wallX;
    return heroX - width / 2 - LEFT_SPAWN_OUTER_OFFSET - spread;
  }
}
