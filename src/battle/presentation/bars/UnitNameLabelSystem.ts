import { NameComponent, NodeComponent, UnitNodePath } from "#battle/world";
import { EcsSystem, type Entity } from "#ecs";
import { Label } from "#engine";
import { nodeOf } from "../entityNodes";

/** Writes each unit's display name into its name label, once. */
export class UnitNameLabelSystem extends EcsSystem {
  private readonly done = new WeakSet<Entity>();

  constructor() {
    super([NodeComponent, NameComponent]);
  }

  override process(entities: readonly Entity[]): void {
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const label = this.done.has(entity) ? null : nameLabelOf(entity);
      if (!label) continue;
      label.text = entity.getComponent(NameComponent)!.displayName;
      this.done.add(entity);
    }
  }
}

/** Hot: units without the optional label are asked every frame. */
export function nameLabelOf(entity: Entity): Label | null {
  return nodeOf(entity)?.child(UnitNodePath.barGroup)?.child(UnitNodePath.name)?.getComponent(Label) ?? null;
}
