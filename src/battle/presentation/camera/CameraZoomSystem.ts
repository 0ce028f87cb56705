import { BattleSystem, CameraFollowComponent, CameraZoomComponent, NodeComponent } from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import { Camera } from "#engine";
import { nodeOf } from "../entityNodes";
import { viewAspect } from "./viewAspect";

/** A zoom level this close to its target snaps to the target. */
const ZOOM_EPSILON = 0.001;

/** Eases the camera's ortho height towards the wanted zoom level. */
export class CameraZoomSystem extends BattleSystem {
  constructor() {
    super([NodeComponent, CameraZoomComponent]);
  }

  override process(entities: readonly Entity[]): void {
    if (ecsTime.delta <= 0) return;
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const camera = nodeOf(entity)?.getComponent(Camera);
      const zoom = entity.getComponent(CameraZoomComponent);
      // At rest nothing is written: the battle set-up sets the ortho height directly.
      if (!camera || !zoom || zoom.zoomLevel === zoom.targetZoom) continue;
      const diff = zoom.targetZoom - zoom.zoomLevel;
      if (Math.abs(diff) < ZOOM_EPSILON) zoom.zoomLevel = zoom.targetZoom;
      else zoom.zoomLevel += diff * (1 - Math.exp(-zoom.zoomSpeed * ecsTime.delta));
      this.applyZoom(entity, camera, zoom);
    }
  }

  private applyZoom(entity: Entity, camera: Camera, zoom: CameraZoomComponent): void {
    if (zoom.defaultOrthoHeight <= 0) return;
    camera.orthoHeight = zoom.defaultOrthoHeight * zoom.zoomLevel;
    const follow = entity.getComponent(CameraFollowComponent);
    if (follow?.onlyFollowX) follow.bounds = null;
    else if (follow) this.fitBoundsToMap(follow, camera);
  }

  /** Keeps the view inside the map, or centred on a map that is smaller than the view. */
  private fitBoundsToMap(follow: CameraFollowComponent, camera: Camera): void {
    const { mapBounds, mapLayer } = this.battle;
    if (!mapBounds || mapBounds.width <= 0 || mapBounds.height <= 0) return;
    const { width, height } = mapBounds;
    const { worldX, worldY } = mapLayer ?? camera.node;
    const insetX = Math.min(camera.orthoHeight * viewAspect(), width / 2);
    const insetY = Math.min(camera.orthoHeight, height / 2);
    follow.bounds = {
      minX: worldX + insetX,
      maxX: worldX + width - insetX,
      minY: worldY + insetY,
      maxY: worldY + height - insetY,
    };
  }
}
