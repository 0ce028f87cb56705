import { NodeComponent, TransformComponent } from "#battle/world";
import { EcsSystem, type Entity } from "#ecs";
import { nodeOf } from "../entityNodes";

/** The one writer of entity node transforms: copies the logical ones. A node ignores a value that it already has. */
export class TransformSyncSystem extends EcsSystem {
  constructor() {
    super([NodeComponent, TransformComponent]);
  }

  override process(entities: readonly Entity[]): void {
    for (const entity of entities) {
      const node = nodeOf(entity);
      if (!node) continue;
      const { position, rotation, scale } = entity.getComponent(TransformComponent)!;
      node.x = position.x;
      node.y = position.y;
      node.angle = (rotation * 180) / Math.PI;
      node.scaleX = scale.x;
      node.scaleY = scale.y;
    }
  }
}
