import { type Entity, pools, type RecordClass, recordNameOf } from "#ecs";

const poolNames = new Map<object, string>();

/** Gives a record class a pool of at most `max` idle records, under the name that the class is registered with. */
export function registerPool<T extends object>(
  type: RecordClass<T>,
  max: number,
  reset: (record: T) => void = defaultsOf(type),
): void {
  const name = recordNameOf(type);
  pools.register(name, () => new type(), reset, max);
  poolNames.set(type, name);
}

/** The entity's record of this class: unchanged when it has one, else one with default values. */
export function acquirePooled<T extends object>(entity: Entity, type: RecordClass<T>): T {
  const existing = entity.getComponent(type);
  if (existing) return existing;
  const name = poolNames.get(type);
  return entity.addComponent(name ? (pools.acquire(name) as T) : new type());
}

/** Its records may serve another entity at once: keep none of them. Release the entity's node beforehand. */
export function destroyAndRecycle(entity: Entity): void {
  const records = entity.components;
  for (let i = records.length - 1; i >= 0; i--) {
    const record = records[i]!;
    const name = poolNames.get(record.constructor);
    if (!name) continue;
    entity.removeComponent(record.constructor as RecordClass);
    pools.release(name, record);
  }
  entity.destroy();
}

type Fields = Record<string, unknown>;

/**
 * A reset that gives every field the value of a new record, so that the defaults stand in the class alone. Vectors
 * and collections stay the same objects. A frozen default marks a field that may hold shared data: it is replaced.
 */
function defaultsOf<T extends object>(type: RecordClass<T>): (record: T) => void {
  const defaults = new type() as Fields;
  const keys = Object.keys(defaults);
  return (record) => {
    for (let i = 0; i < keys.length; i++) resetField(record as Fields, keys[i]!, defaults[keys[i]!]);
  };
}

function resetField(record: Fields, key: string, initial: unknown): void {
  if (typeof initial !== "object" || initial === null || Object.isFrozen(initial)) record[key] = initial;
  else if (Array.isArray(initial)) (record[key] as unknown[]).length = 0;
  else if ("clear" in initial) (record[key] as { clear(): void }).clear();
  else Object.assign(record[key] as object, initial);
}
