import { acquirePooled, CameraFollowComponent, CameraZoomComponent, NodeComponent } from "#battle/world";
import type { EcsScene, Entity } from "#ecs";
import { type Camera, view } from "#engine";
import { clamp } from "#framework";

const DEFAULT_ZOOM = 1;
const ZOOM_STEP = 0.1;

/** The battle's camera and its entity, which the follow and zoom systems drive. Without a camera it does nothing. */
export class BattleCamera {
  mainCamera: Camera | null = null;
  private entity: Entity | null = null;
  private bottomWorldY = 0;

  attach(scene: EcsScene, camera: Camera): void {
    this.mainCamera = camera;
    this.entity ??= scene.createEntity("MainCamera");
    acquirePooled(this.entity, NodeComponent).node = camera.node;
    acquirePooled(this.entity, CameraFollowComponent);
    acquirePooled(this.entity, CameraZoomComponent).defaultOrthoHeight = camera.orthoHeight;
    view.resized.on(() => this.fitView(), camera.node);
  }

  detach(): void {
    this.mainCamera = null;
    this.entity = null;
  }

  /** Side-scrolling: the camera starts at x 0, keeps the screen's lower edge at this height and follows on x only. */
  startSideScroll(bottomWorldY: number): void {
    const follow = this.entity?.getComponent(CameraFollowComponent);
    const zoom = this.zoom;
    if (!this.mainCamera || !follow || !zoom) return;
    this.bottomWorldY = bottomWorldY;
    zoom.zoomLevel = zoom.targetZoom = DEFAULT_ZOOM;
    follow.onlyFollowX = true;
    follow.bounds = null;
    this.fitView();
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

  /** A taller view shows more sky, at the same scale. Moves the node too, because a paused battle runs no system. */
  private fitView(): void {
    const { mainCamera: camera, zoom } = this;
    const follow = this.entity?.getComponent(CameraFollowComponent);
    if (!camera || !zoom || !follow?.onlyFollowX) return;
    zoom.defaultOrthoHeight = view.height / 2;
    camera.orthoHeight = zoom.defaultOrthoHeight * zoom.zoomLevel;
    follow.fixedY = this.bottomWorldY + zoom.defaultOrthoHeight;
    camera.node.moveToWorld(camera.node.worldX, follow.fixedY);
  }

  private get zoom(): CameraZoomComponent | null {
    return this.entity?.getComponent(CameraZoomComponent) ?? null;
  }
}
