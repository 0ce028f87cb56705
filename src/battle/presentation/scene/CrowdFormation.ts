import {
  EntityTags,
  type IGameSceneFacade,
  isAlive,
  MonsterIdComponent,
  SummonedCloneLifetimeComponent,
  TargetComponent,
  TransformComponent,
} from "#battle/world";
import { type Entity, registerRecord } from "#ecs";
import type { Point } from "#engine";
import { activeNodeOf, isBoss } from "../entityNodes";

/** Between two monsters of a queue, while the queue is short. */
const GAP = 76;
/** The longest queue that stays on the screen beside the hero. */
const MAX_SETBACK = 164;
/** A queue slants towards the viewer, so that every face and every bar in it shows. */
const SLANT = 0.19;
/** How fast a monster closes up, per second. */
const CLOSING_RATE = 14;
/** The hero's target stands first, unless another monster is nearer by more than this. */
const TARGET_PRECEDENCE = 24;
/** A clone is drawn this far behind its owner, unless it is ahead by more than the lead. */
const CLONE_GAP = 90;
const CLONE_LEAD = 60;

/** Where a monster or a clone is drawn, from its logical position. The rules of the fight never see it. */
class CrowdPlaceComponent {
  /** Away from where it faces. */
  setback = 0;
  /** Its turn in the queue; the smallest stands first. */
  order = 0;
}

registerRecord("CrowdPlace", CrowdPlaceComponent);

/** Hot. Adds to a logical position the shift with which the unit is drawn. */
export function addCrowdShift(unit: Entity | null, point: Point): Point {
  const place = unit?.getComponent(CrowdPlaceComponent);
  if (!unit || !place) return point;
  point.x -= place.setback * facingOf(unit);
  point.y -= place.setback * SLANT;
  return point;
}

/**
 * Monsters don't collide, so all that come from one side stop on one spot and would be drawn as one. This lines them up
 * behind each other. The first of each side, and a monster on its own, are drawn where they are. Likewise a
 * clone steps behind its owner.
 */
export class CrowdFormation {
  private readonly queue: Entity[] = [];

  /** Hot. */
  update(entities: readonly Entity[], battle: IGameSceneFacade, seconds: number): void {
    const targetId = battle.playerEntity?.getComponent(TargetComponent)?.targetEntityId ?? 0;
    const closing = 1 - Math.exp(-CLOSING_RATE * seconds);
    for (let facing = -1; facing <= 1; facing += 2) {
      let count = 0;
      for (let i = 0; i < entities.length; i++) {
        const entity = entities[i]!;
        if (!queuesUp(entity) || facingOf(entity) !== facing) continue;
        const place = entity.getOrCreateComponent(CrowdPlaceComponent);
        place.order = depthOf(entity) - (entity.id === targetId ? TARGET_PRECEDENCE : 0);
        this.insert(entity, count++);
      }
      this.lineUp(count, closing);
    }
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const summoned = entity.getComponent(SummonedCloneLifetimeComponent);
      if (summoned) stepBehind(entity, battle.findEntityById(summoned.ownerEntityId), closing);
    }
  }

  private insert(entity: Entity, count: number): void {
    const { queue } = this;
    let at = count;
    for (; at > 0 && placeOf(queue[at - 1]!).order > placeOf(entity).order; at--) queue[at] = queue[at - 1]!;
    queue[at] = entity;
  }

  private lineUp(count: number, closing: number): void {
    const gap = Math.min(GAP, MAX_SETBACK / Math.max(1, count - 1));
    let free = count > 0 ? depthOf(this.queue[0]!) : 0;
    for (let i = 0; i < count; i++) {
      const entity = this.queue[i]!;
      const depth = depthOf(entity);
      const setback = Math.max(0, free - depth);
      const place = placeOf(entity);
      place.setback += (setback - place.setback) * closing;
      free = depth + setback + gap;
    }
  }
}

function stepBehind(clone: Entity, owner: Entity | null, closing: number): void {
  const ownerAt = owner?.getComponent(TransformComponent)?.position;
  if (!ownerAt) return;
  const lead = (clone.getComponent(TransformComponent)!.position.x - ownerAt.x) * facingOf(clone);
  const setback = lead > CLONE_LEAD ? 0 : Math.max(0, CLONE_GAP + lead);
  const place = clone.getOrCreateComponent(CrowdPlaceComponent);
  place.setback += (setback - place.setback) * closing;
}

/** The dead lie where they were drawn, and a boss towers behind the others. */
function queuesUp(entity: Entity): boolean {
  const isMonster = entity.tag === EntityTags.ENEMY && entity.getComponent(MonsterIdComponent) !== null;
  return isMonster && isAlive(entity) && !isBoss(entity) && activeNodeOf(entity) !== null;
}

const placeOf = (unit: Entity) => unit.getComponent(CrowdPlaceComponent)!;

const facingOf = (unit: Entity) => (unit.getComponent(TransformComponent)!.scale.x < 0 ? -1 : 1);

/** Grows away from where the unit faces. */
const depthOf = (unit: Entity) => -unit.getComponent(TransformComponent)!.position.x * facingOf(unit);
