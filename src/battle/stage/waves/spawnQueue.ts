import type { WaveRow } from "#data";
import type { t_dungeon_monster } from "#protocol";

export interface SpawnEntry {
  readonly monsterId: number;
  readonly fromRight: boolean;
  /** Each step puts the monster further out. */
  readonly sideIndex: number;
  /** The survivor of an earlier run that it stands for. */
  readonly serverMonster?: t_dungeon_monster;
}

/** The monsters of a wave in the order in which they enter: from the right and from the left in turn. */
export function buildSpawnQueue(wave: WaveRow, serverMonsters: readonly t_dungeon_monster[]): SpawnEntry[] {
  if (serverMonsters.length > 0) return serverMonsters.map(serverEntry);
  const entries = tableEntries(wave);
  const right = entries.filter(({ fromRight }) => fromRight);
  const left = entries.filter(({ fromRight }) => !fromRight);
  const queue: SpawnEntry[] = [];
  while (right.length + left.length > 0) queue.push(...right.splice(0, 1), ...left.splice(0, 1));
  return queue;
}

function serverEntry(serverMonster: t_dungeon_monster, at: number): SpawnEntry {
  return {
    monsterId: serverMonster.base_id ?? 0,
    fromRight: at % 2 === 0,
    sideIndex: Math.floor(at / 2),
    serverMonster,
  };
}

function tableEntries({ monster_id = [], count = [], route = [] }: WaveRow): SpawnEntry[] {
  return monster_id.slice(0, count.length).flatMap((monsterId, at) => {
    const length = Math.max(1, count[at] || 1);
    return Array.from({ length }, (_, sideIndex) => ({ monsterId, fromRight: !route[at], sideIndex }));
  });
}
