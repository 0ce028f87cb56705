import { acquirePooled, CameraFollowComponent, CameraZoomComponent, NodeComponent } from "#battle/world";
import type { EcsScene, Entity } from "#ecs";
import type { Camera } from "#engine";
import { clamp } from "#framework";

const DEFAULT_ZOOM = 1;
const ZOOM_STEP = 0.1;

/** The battle's camera and its entity, which the follow and zoom systems drive. Without a camera it does nothing. */
export class BattleCamera {
  mainCamera: Camera | null = null;
  private entity: Entity | null = null;

  attach(scene: EcsScene, camera: Camera): void {
    this.mainCamera = camera;
    this.entity ??= scene.createEntity("MainCamera");
    acquirePooled(this.entity, NodeComponent).node = camera.node;
    acquirePooled(this.entity, CameraFollowComponent);
    acquirePooled(this.entity, CameraZoomComponent).defaultOrthoHeight = camera.orthoHeight;
  }

  detach(): void {
    this.mainCamera = null;
    this.entity = null;
  }

  /** Side-scrolling: the camera starts at x 0, keeps this height and follows on x only. */
  startSideScroll(centerWorldY: number, orthoHeight: number): void {
    const follow = this.entity?.getComponent(CameraFollowComponent);
    const zoom = this.zoom;
    if (!this.mainCamera || !follow || !zoom) return;
    this.mainCamera.orthoHeight = zoom.defaultOrthoHeight = orthoHeight;
    zoom.zoomLevel = zoom.targetZoom = DEFAULT_ZOOM;
    follow.onlyFollowX = true;
    follow.fixedY = centerWorldY;
    follow.bounds = null;
    this.moveToX(0);
  }

  moveToX(worldX: number): void {
    const follow = this.entity?.getComponent(CameraFollowComponent);
    if (follow) this.mainCamera?.node.moveToWorld(worldX + follow.offset.x, follow.fixedY);
  }

  /** The level of this moment; the setters move the level that it eases towards. */
  getZoom(): number {
    return this.zoom?.zoomLevel ?? DEFAULT_ZOOM;
  }

  setZoom(level: number): void {
    const zoom = this.zoom;
    if (zoom) zoom.targetZoom = clamp(level, zoom.minZoom, zoom.maxZoom);
  }

  adjustZoom(delta: number): void {
    this.setZoom((this.zoom?.targetZoom ?? DEFAULT_ZOOM) + delta);
  }

  zoomIn(step = ZOOM_STEP): void {
    this.adjustZoom(-step);
  }

  zoomOut(step = ZOOM_STEP): void {
    this.adjustZoom(step);
  }

  resetZoom(): void {
    this.setZoom(DEFAULT_ZOOM);
  }

  private get zoom(): CameraZoomComponent | null {
    return this.entity?.getComponent(CameraZoomComponent) ?? null;
  }
}
