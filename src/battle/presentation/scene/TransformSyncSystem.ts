/*
 * Writes position, angle and scale of the entities' nodes from their logical transforms, once the
 * crowd formation has settled how far units are shifted. The shift goes into a scratch point, so
 * the logical position stays as the fight left it.
 */
import {
  BattleSystem,
  EffectAnimationComponent,
  NodeComponent,
  SkillEffectComponent,
  TransformComponent,
} from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import type { Point } from "#engine";
import { nodeOf } from "../entityNodes";
import { addCrowdShift, CrowdFormation } from "./CrowdFormation";

/** The one writer of entity node transforms: copies the logical ones. A node ignores a value that it already has. */
export class TransformSyncSystem extends BattleSystem {
  private readonly crowd = new CrowdFormation();
  private readonly point: Point = { x: 0, y: 0 };

  constructor() {
    super([NodeComponent, TransformComponent]);
  }

  override process(entities: readonly Entity[]): void {
    const { point } = this;
    // Comes first, because addCrowdShift below reads the setbacks that this call moves.
    this.crowd.update(entities, this.battle, ecsTime.delta);
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const node = nodeOf(entity);
      if (!node) continue;
      const { position, rotation, scale } = entity.getComponent(TransformComponent)!;
      point.x = position.x;
      point.y = position.y;
      // An effect takes the shift of its wearer and so stays on the drawn unit; without a wearer
      // the entity's own shift counts.
      addCrowdShift(this.wearerOf(entity) ?? entity, point);
      node.setPosition(point);
      node.angle = (rotation * 180) / Math.PI;
      node.scaleX = scale.x;
      node.scaleY = scale.y;
    }
  }

  /** The unit on which a buff's effect is drawn. */
  private wearerOf(entity: Entity): Entity | null {
    const effect = entity.getComponent(EffectAnimationComponent);
    return effect && !entity.getComponent(SkillEffectComponent)
      ? this.battle.findEntityById(effect.ownerEntityId)
      : null;
  }
}
