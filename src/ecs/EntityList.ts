import { Entity, type EntityOwner, removeInOrder } from "./Entity";

/** The entities of one scene in order of creation, and how often each record class was added or removed. */
export class EntityList implements EntityOwner {
  readonly all: Entity[] = [];
  private readonly byId = new Map<number, Entity>();
  private readonly changes: number[] = [];

  create(name: string): Entity {
    const entity = new Entity(name, this);
    this.all.push(entity);
    this.byId.set(entity.id, entity);
    return entity;
  }

  find(id: number): Entity | null {
    return this.byId.get(id) ?? null;
  }

  changesOf(slotIndex: number): number {
    return slotIndex < this.changes.length ? this.changes[slotIndex]! : 0;
  }

  onRecordChanged(slotIndex: number): void {
    while (this.changes.length <= slotIndex) this.changes.push(0);
    this.changes[slotIndex]!++;
  }

  onEntityDestroyed(entity: Entity): void {
    this.byId.delete(entity.id);
    removeInOrder(this.all, entity);
  }
}
