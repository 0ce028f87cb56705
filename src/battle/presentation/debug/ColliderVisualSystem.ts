/*
 * Each frame this traces every unit's collider in the node's local space and hands the path to a
 * DebugOverlay, which fills and strokes it. With the switch off, the overlay's child node is
 * removed instead.
 */
import { ColliderComponent, NodeComponent } from "#battle/world";
import { EcsSystem, type Entity } from "#ecs";
import type { Drawing } from "#engine";
import { nodeOf } from "../entityNodes";
import { DebugOverlay } from "./DebugOverlay";

const overlay = new DebugOverlay("ColliderVisual", { r: 255, g: 200, b: 0, a: 200 }, { r: 255, g: 200, b: 0, a: 30 });

/** Outlines every collider. For development; not installed by default. */
export class ColliderVisualSystem extends EcsSystem {
  /** This switch also holds for `AttackRangeVisualSystem`. */
  static debugDrawEnabled = true;

  constructor() {
    super([NodeComponent, ColliderComponent]);
  }

  override process(entities: readonly Entity[]): void {
    for (const entity of entities) {
      const node = nodeOf(entity);
      if (!node) continue;
      if (!ColliderVisualSystem.debugDrawEnabled) overlay.remove(node);
      else overlay.draw(node, (drawing) => traceCollider(drawing, entity.getComponent(ColliderComponent)!));
    }
  }
}

function traceCollider(drawing: Drawing, collider: ColliderComponent): void {
  const { offsetX: x, offsetY: y, radius, width, height, angle } = collider;
  // A type without a case here leaves the path empty.
  switch (collider.colliderType) {
    case "circle":
      drawing.circle(x, y, radius);
      break;
    case "rect":
      // The offset is the middle of the box, while rect() wants a corner. A box of 150 by 300 at
      // offset (0, 150) starts at (-75, 0).
      drawing.rect(x - width / 2, y - height / 2, width, height);
      break;
    case "sector":
      drawing.moveTo(x, y);
      // The sector opens evenly to both sides of the x axis: an angle of 90 runs from -45 to 45.
      drawing.arc(x, y, radius, -angle / 2, angle / 2);
      drawing.close();
      break;
    case "ring":
      drawing.circle(x, y, collider.outerRadius);
      drawing.circle(x, y, collider.innerRadius);
      break;
  }
}
