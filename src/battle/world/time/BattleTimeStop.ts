import type { Entity } from "#ecs";

let ownerEntityId = 0;
let currentReason = "";

/** Freezes every battle entity but one. It does nothing by itself: the systems ask it in every frame. */
export class BattleTimeStop {
  /** Takes the stop over from any other owner. */
  static begin(owner: Entity | null, reason = "active_skill"): void {
    if (!owner) return;
    ownerEntityId = owner.id;
    currentReason = reason;
  }

  /** Only the owner can end the stop. */
  static end(owner: Entity | number | null): void {
    const id = typeof owner === "number" ? owner : owner?.id;
    if (id === ownerEntityId) BattleTimeStop.clear();
  }

  static clear(): void {
    ownerEntityId = 0;
    currentReason = "";
  }

  static isActive(): boolean {
    return ownerEntityId > 0;
  }

  static isOwner(entity: Entity | null): boolean {
    return entity !== null && entity.id === ownerEntityId;
  }

  /** During a stop, a missing entity counts as paused. */
  static shouldPauseEntity(entity: Entity | null): boolean {
    return BattleTimeStop.isActive() && !BattleTimeStop.isOwner(entity);
  }

  static getDeltaTime(entity: Entity | null, rawDeltaTime: number): number {
    return BattleTimeStop.shouldPauseEntity(entity) ? 0 : rawDeltaTime;
  }

  static getOwnerEntityId(): number {
    return ownerEntityId;
  }

  static getReason(): string {
    return currentReason;
  }
}
