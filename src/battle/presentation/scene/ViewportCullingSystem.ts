import {
  BattleSystem,
  isPlayerSide,
  MonsterTerritoryComponent,
  NodeComponent,
  TransformComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { isValid, type Point } from "#engine";
import { viewAspect } from "../camera/viewAspect";
import { nodeOf, toWorldPoint } from "../entityNodes";

/** World units beyond each edge of the view in which a node stays active. */
const BUFFER = 200;

/** Deactivates the nodes of enemies and effects outside the camera's view, which spares their drawing and animation. */
export class ViewportCullingSystem extends BattleSystem {
  private readonly point: Point = { x: 0, y: 0 };

  constructor() {
    super([NodeComponent, TransformComponent]);
  }

  override process(entities: readonly Entity[]): void {
    const camera = this.battle.mainCamera;
    if (!isValid(camera)) return;
    const { worldX, worldY } = camera.node;
    const halfWidth = camera.orthoHeight * viewAspect() + BUFFER;
    const halfHeight = camera.orthoHeight + BUFFER;
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const node = nodeOf(entity);
      if (!node || isPlayerSide(entity)) continue;
      const { x, y } = toWorldPoint(node.parent, entity.getComponent(TransformComponent)!.position, this.point);
      const hates = (entity.getComponent(MonsterTerritoryComponent)?.hatred ?? 0) > 0;
      node.active = hates || (Math.abs(x - worldX) <= halfWidth && Math.abs(y - worldY) <= halfHeight);
    }
  }
}
