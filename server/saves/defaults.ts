export type Json = Record<string, unknown>;

export const isObject = (value: unknown): value is Json =>
  typeof value === "object" && value !== null && !Array.isArray(value);

const entryDefaults = new WeakMap<readonly unknown[], unknown>();

/** The default of a list of records, together with the defaults for the fields that a saved entry may lack. */
export function listOf<Entry>(defaults: Entry, initial: readonly Entry[] = []): readonly Entry[] {
  const list = [...initial];
  entryDefaults.set(list, defaults);
  return list;
}

const isId = (key: string): boolean => /^\d+$/.test(key);
const typeOf = (value: unknown): string => (value === null ? "null" : Array.isArray(value) ? "list" : typeof value);

/**
 * A saved value with every missing field taken from the defaults, at any depth. Maps by id are not filled: a missing id
 * there means none of it. Throws when a value has another type than its default; a default of null allows any type.
 */
export function withDefaults(saved: unknown, defaults: unknown, path = "save"): unknown {
  if (saved === undefined) return defaults;
  if (defaults === undefined || defaults === null) return saved;
  if (typeOf(saved) !== typeOf(defaults)) throw new TypeError(`${path} is not of type ${typeOf(defaults)}`);
  if (Array.isArray(saved)) {
    const entry = entryDefaults.get(defaults as unknown[]);
    return saved.map((value, index) => withDefaults(value, entry, `${path}[${index}]`));
  }
  if (!isObject(saved)) return saved;
  const fields = Object.entries(defaults).filter(([key]) => !isId(key));
  return {
    ...saved,
    ...Object.fromEntries(fields.map(([key, value]) => [key, withDefaults(saved[key], value, `${path}.${key}`)])),
  };
}
