type KeyOf<Entry> = (entry: Entry) => unknown;

/** Puts the entry in place of the first one with its key; false when there is none. */
function replaceFirst<Entry>(list: Entry[], entry: Entry, keyOf: KeyOf<Entry>): boolean {
  const key = keyOf(entry);
  const index = list.findIndex((held) => keyOf(held) === key);
  if (index < 0) return false;
  list[index] = entry;
  return true;
}

/** Puts the entry in place of the first one with its key, or at the end. */
export function upsert<Entry>(list: Entry[], entry: Entry, keyOf: KeyOf<Entry>): void {
  if (!replaceFirst(list, entry, keyOf)) list.push(entry);
}

/** A new list without any entry that has one of the keys; the same list when there are none to drop. */
export function without<Entry>(list: Entry[], keys: unknown[], keyOf: KeyOf<Entry>): Entry[] {
  if (keys.length === 0) return list;
  const dropped = new Set(keys);
  return list.filter((entry) => !dropped.has(keyOf(entry)));
}

export interface ListChange<Entry> {
  add_list?: Entry[];
  update_list?: Entry[];
}

/** Appends what is added, unchecked, and replaces what is updated; an update of something unknown is dropped. */
export function merge<Entry>(list: Entry[], change: ListChange<Entry>, keyOf: KeyOf<Entry>): void {
  for (const entry of change.add_list ?? []) list.push(entry);
  for (const entry of change.update_list ?? []) replaceFirst(list, entry, keyOf);
}
