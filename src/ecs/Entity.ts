import { type Class, type RecordClass, recordNameOf, slotIndexOf } from "./records";

/** What an entity tells the list that holds it. */
export interface EntityOwner {
  onRecordChanged(slotIndex: number): void;
  onEntityDestroyed(entity: Entity): void;
}

let lastId = 0;

/** An id with at most one record of each class. Once destroyed it has no records and takes none. */
export class Entity {
  /** From 1; never used again while the app runs. */
  readonly id = ++lastId;
  /** 0: none. */
  tag = 0;

  private readonly slots: (object | null)[] = [];
  private readonly records: object[] = [];
  private destroyed = false;

  constructor(
    public name: string,
    private readonly owner: EntityOwner,
  ) {}

  get isDestroyed(): boolean {
    return this.destroyed;
  }

  /** The live list, in order of adding. */
  get components(): readonly object[] {
    return this.records;
  }

  /** Hot. */
  getComponent<T extends object>(type: Class<T>): T | null {
    return this.recordAt(slotIndexOf(type)) as T | null;
  }

  /** Hot. */
  recordAt(slotIndex: number): object | null {
    return slotIndex < this.slots.length ? (this.slots[slotIndex] as object | null) : null;
  }

  getOrCreateComponent<T extends object>(type: RecordClass<T>): T {
    return this.getComponent(type) ?? this.addComponent(new type());
  }

  addComponent<T extends object>(record: T): T {
    if (this.destroyed) return record;
    const type = record.constructor as Class<T>;
    const index = slotIndexOf(type);
    if (this.recordAt(index)) throw new Error(`Entity "${this.name}" already has a ${recordNameOf(type)} record`);
    while (this.slots.length <= index) this.slots.push(null);
    this.slots[index] = record;
    this.records.push(record);
    this.owner.onRecordChanged(index);
    return record;
  }

  removeComponent(type: Class<object>): void {
    const index = slotIndexOf(type);
    const record = this.recordAt(index);
    if (!record) return;
    this.slots[index] = null;
    removeInOrder(this.records, record);
    this.owner.onRecordChanged(index);
  }

  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    while (this.records.length > 0) this.removeComponent(this.records.at(-1)!.constructor as Class<object>);
    this.owner.onEntityDestroyed(this);
  }
}

/** Unlike `splice`, allocates nothing. Searches from the end, where the short-lived items are. */
export function removeInOrder<T>(list: T[], item: T): void {
  const at = list.lastIndexOf(item);
  if (at < 0) return;
  for (let i = at + 1; i < list.length; i++) list[i - 1] = list[i]!;
  list.pop();
}
