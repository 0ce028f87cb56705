import { NodeComponent, UnitNodePath } from "#battle/world";
import { EcsSystem, type Entity } from "#ecs";
import { activeNodeOf, isBoss } from "../entityNodes";

/** The root's x scale carries a unit's facing: the body turns with it, the bar group is never mirrored. */
export class UnitPrefabVisualSystem extends EcsSystem {
  private readonly placedBosses = new WeakSet<Entity>();

  constructor() {
    super([NodeComponent]);
  }

  override process(entities: readonly Entity[]): void {
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const root = activeNodeOf(entity);
      if (!root) continue;
      // A boss would hide the minions that came before it.
      if (isBoss(entity) && !this.placedBosses.has(entity)) {
        root.siblingIndex = 0;
        this.placedBosses.add(entity);
      }
      const spine = root.child(UnitNodePath.spine);
      if (spine) spine.scaleX = Math.abs(spine.scaleX);
      const group = root.child(UnitNodePath.barGroup);
      if (group) group.scaleX = Math.abs(group.scaleX) * (root.scaleX < 0 ? -1 : 1);
    }
  }
}
