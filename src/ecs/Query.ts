import type { Entity } from "./Entity";
import type { EntityList } from "./EntityList";
import { type Class, slotIndexOf } from "./records";

/** The entities that have all of some record classes. Searches again only after one of those came or went. */
export class Query {
  private readonly slots: readonly number[];
  private readonly matches: Entity[] = [];
  private seenChanges = 0;

  constructor(needs: readonly Class<object>[]) {
    this.slots = needs.map(slotIndexOf);
  }

  /** Hot. Always the same list; it changes only inside this call. Empty when no class is needed. */
  run(entities: EntityList): readonly Entity[] {
    let changes = 0;
    for (let i = 0; i < this.slots.length; i++) changes += entities.changesOf(this.slots[i]!);
    if (changes !== this.seenChanges) this.refill(entities.all);
    this.seenChanges = changes;
    return this.matches;
  }

  private refill(all: readonly Entity[]): void {
    let count = 0;
    for (let i = 0; i < all.length; i++) {
      if (this.accepts(all[i]!)) this.matches[count++] = all[i]!;
    }
    this.matches.length = count;
  }

  private accepts(entity: Entity): boolean {
    for (let i = 0; i < this.slots.length; i++) {
      if (entity.recordAt(this.slots[i]!) === null) return false;
    }
    return true;
  }
}
