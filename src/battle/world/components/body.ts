import { registerRecord } from "#ecs";
import type { GameNode } from "#engine";
import { v2 } from "#framework";

export class TransformComponent {
  /** A unit's position is the point between its feet. */
  readonly position = v2();
  /** Radians. */
  rotation = 0;
  /** The sign of x is the facing: positive faces right. */
  readonly scale = v2(1, 1);
}

/** How a unit wishes to move. Only `MovementSystem` turns the wish into a position. */
export class MovementComponent {
  readonly velocity = v2();
  /** World units per second. */
  speed = 0;
  /** The direction of travel. It need not be normalised. */
  readonly direction = v2();
  isMoving = false;

  /** Keeps `direction`. */
  stop(): void {
    this.isMoving = false;
    this.velocity.x = this.velocity.y = 0;
  }
}

export type ColliderType = "circle" | "rect" | "sector" | "ring";

/** The body of a unit, centred at its position plus the offset. */
export class ColliderComponent {
  colliderType: ColliderType = "circle";
  radius = 1;
  width = 1;
  height = 1;
  /** The opening of a sector, in degrees. */
  angle = 0;
  directionX = 1;
  directionY = 0;
  innerRadius = 0;
  outerRadius = 1;
  offsetX = 0;
  offsetY = 0;
  isTrigger = false;
}

export class NodeComponent {
  /** `node` is null until a node pool has delivered it. */
  constructor(public node: GameNode | null = null) {}
}

export class DepthComponent {
  depthValue = 0;
  /** Frames between two computations of `depthValue`. */
  updateFrequency = 1;
  zOffset = 0;
}

registerRecord("Transform", TransformComponent);
registerRecord("Movement", MovementComponent);
registerRecord("Collider", ColliderComponent);
registerRecord("Node", NodeComponent);
registerRecord("Depth", DepthComponent);
