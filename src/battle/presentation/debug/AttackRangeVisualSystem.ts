/*
 * Each frame this redraws a circle around every unit's collider offset, with the range of its
 * basic skill as radius. The drawing lives in a child of the unit's node, and the switch on
 * ColliderVisualSystem turns it off together with the collider outlines.
 */
import { SkillConfigManager } from "#battle/combat";
import { ColliderComponent, NodeComponent, SkillBookComponent } from "#battle/world";
import { EcsSystem, type Entity } from "#ecs";
import { nodeOf } from "../entityNodes";
import { ColliderVisualSystem } from "./ColliderVisualSystem";
import { DebugOverlay } from "./DebugOverlay";

const overlay = new DebugOverlay("AttackRangeVisual", { r: 255, g: 0, b: 0, a: 150 }, { r: 255, g: 0, b: 0, a: 15 });

/** Draws the range of every unit's basic attack. For development; not installed by default. */
export class AttackRangeVisualSystem extends EcsSystem {
  constructor() {
    super([NodeComponent, SkillBookComponent, ColliderComponent]);
  }

  override process(entities: readonly Entity[]): void {
    for (const entity of entities) {
      const node = nodeOf(entity);
      if (!node) continue;
      const { offsetX, offsetY } = entity.getComponent(ColliderComponent)!;
      // Read each frame, so switching off removes the circles at the next step and switching on
      // draws them again.
      if (!ColliderVisualSystem.debugDrawEnabled) overlay.remove(node);
      else overlay.draw(node, (drawing) => drawing.circle(offsetX, offsetY, basicRangeOf(entity)));
    }
  }
}

/** 0 until the skill has been loaded. */
function basicRangeOf(entity: Entity): number {
  const { basicSkillId } = entity.getComponent(SkillBookComponent)!;
  // Asked again each frame, so the circle takes its real radius as soon as the skill is there.
  return SkillConfigManager.instance.getOrPreload(basicSkillId)?.range ?? 0;
}
