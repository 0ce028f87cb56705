export type Class<T> = abstract new (...args: never[]) => T;
/** A class of component records: plain data that can be created empty. */
export type RecordClass<T extends object = object> = new () => T;

/** Where every entity keeps its record of one class. */
interface Slot {
  readonly type: object;
  readonly index: number;
  name: string;
}

/** On the class itself, so that finding a record costs two loads and no hashing. */
const SLOT = Symbol("record slot");
type Slotted = { [SLOT]?: Slot };

let slotCount = 0;

function slotOf(type: object): Slot {
  const slot = (type as Slotted)[SLOT];
  // A subclass inherits the property, but not the slot.
  if (slot !== undefined && slot.type === type) return slot;
  const created: Slot = { type, index: slotCount++, name: "" };
  (type as Slotted)[SLOT] = created;
  return created;
}

/** Hot. */
export function slotIndexOf(type: object): number {
  return slotOf(type).index;
}

/** Gives a record class a name that survives minification: "Transform" for `TransformComponent`. */
export function registerRecord(name: string, type: Class<object>): void {
  slotOf(type).name = name;
}

export function recordNameOf(type: Class<object>): string {
  return slotOf(type).name || type.name;
}
