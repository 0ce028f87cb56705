import { CombatEvent, HealthComponent, type IGameSceneFacade } from "#battle/world";
import type { Entity } from "#ecs";

/** Raises a living unit's health, up to its maximum, and announces what it really gained. */
export function heal(scene: IGameSceneFacade, unit: Entity, amount: number, sourceId: number, skillId?: number): void {
  const health = unit.getComponent(HealthComponent);
  if (!health?.isAlive() || !(amount > 0)) return;
  const before = health.current;
  health.current += amount;
  health.clampCurrent();
  const amountRaw = health.current - before;
  if (amountRaw > 0) scene.events.emitSync(CombatEvent.Heal, { sourceId, targetId: unit.id, amountRaw, skillId });
}
