interface Pool {
  readonly create: () => object;
  readonly reset: (record: never) => void;
  readonly max: number;
  readonly idle: object[];
}

const byName = new Map<string, Pool>();

function keep(pool: Pool, record: object): void {
  if (pool.idle.length >= pool.max) return;
  pool.reset(record as never);
  pool.idle.push(record);
}

/** Pools of component records, one set for the whole process. They are never trimmed. */
export const pools = {
  register<T extends object>(name: string, create: () => T, reset: (record: T) => void, max: number): void {
    byName.set(name, { create, reset, max, idle: [] });
  },

  /** Hot. A kept record, else a new one; null when there is no pool of that name. */
  acquire(name: string): object | null {
    const pool = byName.get(name);
    return pool ? (pool.idle.pop() ?? pool.create()) : null;
  },

  /** Hot. Resets the record and keeps it; a full pool drops it untouched. */
  release(name: string, record: object): void {
    const pool = byName.get(name);
    if (pool) keep(pool, record);
  },

  prewarm(count: number): void {
    for (const pool of byName.values()) {
      while (pool.idle.length < Math.min(count, pool.max)) keep(pool, pool.create());
    }
  },
};
