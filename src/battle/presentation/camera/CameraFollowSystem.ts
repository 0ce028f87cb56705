/*
 * Each frame this picks the hero, moves every following camera to the hero's world position plus
 * an offset, and then sets the HUD's x to that of the camera. In an arena battle there is no
 * target: the cameras stay where they are, but the HUD is still aligned with them. Outside one, a
 * missing hero ends the frame before anything moves.
 */
import { BattleSystem, CameraFollowComponent, NodeComponent, TagComponent, TransformComponent } from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import { type GameNode, isValid, type Point, scenes } from "#engine";
import { nodeOf, toWorldPoint } from "../entityNodes";

const BATTLE_INFO_PATH = "Game/map/battleInfoNode";
/** A smoothed camera this close to its goal snaps from then on. */
const SNAP_DISTANCE = 0.5;

/** Keeps the camera on the hero, and the battle's HUD, which lives in world space, on the camera. */
export class CameraFollowSystem extends BattleSystem {
  /**
   * Found on first use and looked up again once the node is no longer valid.
   */
  private battleInfoNode: GameNode | null = null;
  /**
   * One scratch point serves every conversion, so use a resolved position before asking for the
   * next.
   */
  private readonly point: Point = { x: 0, y: 0 };

  constructor() {
    super([NodeComponent, CameraFollowComponent]);
  }

  override process(entities: readonly Entity[]): void {
    const duel = this.battle.arenaBattleActive;
    const target = duel ? null : this.findPlayerTarget();
    if (!duel && !target) return;
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const camera = nodeOf(entity);
      if (!camera) continue;
      if (target)
        moveCamera(camera, entity.getComponent(CameraFollowComponent)!, this.resolveTargetWorldPosition(target));
      // After the move, so that the HUD gets this frame's x and does not lag one frame behind.
      this.syncBattleInfoToCamera(camera.worldX);
    }
  }

  private findPlayerTarget(): Entity | null {
    const { playerEntity, entities } = this.battle;
    // The battle's own player wins if it has a transform; otherwise the first tagged one with a
    // transform does. Both ways guarantee the transform that resolveTargetWorldPosition() relies
    // on.
    if (playerEntity?.getComponent(TransformComponent)) return playerEntity;
    return entities.find(isPlacedPlayer) ?? null;
  }

  /** From the logical position, so that the camera never trails a node that is still being mounted. */
  private resolveTargetWorldPosition(target: Entity): Point {
    const layer = nodeOf(target)?.parent ?? this.battle.playerLayerNode;
    return toWorldPoint(layer, target.getComponent(TransformComponent)!.position, this.point);
  }

  private syncBattleInfoToCamera(cameraWorldX: number): void {
    if (!isValid(this.battleInfoNode)) this.battleInfoNode = scenes.root?.findByPath(BATTLE_INFO_PATH) ?? null;
    this.battleInfoNode?.moveToWorld(cameraWorldX, this.battleInfoNode.worldY);
  }
}

function isPlacedPlayer(entity: Entity): boolean {
  return entity.getComponent(TagComponent)?.has("Player") === true && entity.getComponent(TransformComponent) !== null;
}

function moveCamera(camera: GameNode, follow: CameraFollowComponent, target: Point): void {
  const { offset, bounds, smoothTime } = follow;
  let goalX = target.x + offset.x;
  // This mode ignores bounds and smoothing: x jumps to the goal and y stays fixed.
  if (follow.onlyFollowX) {
    camera.moveToWorld(goalX, follow.fixedY);
    return;
  }
  let goalY = target.y + offset.y;
  if (bounds) {
    goalX = Math.max(bounds.minX, Math.min(bounds.maxX, goalX));
    goalY = Math.max(bounds.minY, Math.min(bounds.maxY, goalY));
  }
  // The share of the distance still left after this frame. It shrinks exponentially with time, so
  // two half steps leave as much as one whole step. Without a smooth time it is 0 and the camera
  // lands on its goal at once.
  const remaining = smoothTime > 0 ? Math.exp(-ecsTime.delta / smoothTime) : 0;
  const lagX = (goalX - camera.worldX) * remaining;
  const lagY = (goalY - camera.worldY) * remaining;
  camera.moveToWorld(goalX - lagX, goalY - lagY);
  // This changes the component itself: the camera stays rigid until something sets a smooth time
  // again. The last lag, under 0.5, goes in the next frame.
  if (Math.abs(lagX) < SNAP_DISTANCE && Math.abs(lagY) < SNAP_DISTANCE) follow.smoothTime = 0;
}
