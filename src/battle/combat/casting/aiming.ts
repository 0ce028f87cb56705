import { faceDirection, TargetComponent, TransformComponent } from "#battle/world";
import { type Entity, NavAgent } from "#ecs";

/** A target closer than this is on neither side. */
const MIN_TURN_DISTANCE = 0.001;

/** Makes an entity the unit's target; 0 leaves the old target. */
export function assignTarget(unit: Entity, targetId: number): void {
  if (targetId <= 0) return;
  const target = unit.getOrCreateComponent(TargetComponent);
  target.targetEntityId = targetId;
  target.targetType = "enemy";
}

/** Hot. */
export function faceTarget(unit: Entity, target: Entity | null): void {
  const transform = unit.getComponent(TransformComponent);
  const targetPosition = target?.getComponent(TransformComponent)?.position;
  if (!transform || !targetPosition) return;
  const dx = targetPosition.x - transform.position.x;
  if (Math.abs(dx) > MIN_TURN_DISTANCE) faceDirection(transform, dx);
}

export function stopNavigation(unit: Entity): void {
  const agent = unit.getComponent(NavAgent);
  if (!agent?.enabled) return;
  agent.enabled = false;
  agent.stop();
}
