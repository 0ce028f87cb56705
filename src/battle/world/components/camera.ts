import { registerRecord } from "#ecs";
import { v2 } from "#framework";

export interface CameraBounds {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

export class CameraFollowComponent {
  /** Side-scrolling: the camera stays at `fixedY`, without bounds or smoothing. */
  onlyFollowX = false;
  /** World y of the camera's centre. */
  fixedY = 0;

  /** A `smoothTime` of 0 makes the camera jump; `bounds` limit its centre. */
  constructor(
    readonly offset = v2(),
    public smoothTime = 0,
    public bounds: CameraBounds | null = null,
  ) {}
}

export class CameraZoomComponent {
  /** Below 1 closer, above 1 farther. */
  zoomLevel = 1;
  targetZoom = 1;
  zoomSpeed = 8;
  minZoom = 0.5;
  maxZoom = 2;
  /** At zoom 1. While it is 0 the zoom does not reach the camera. */
  defaultOrthoHeight = 0;
}

registerRecord("CameraFollow", CameraFollowComponent);
registerRecord("CameraZoom", CameraZoomComponent);
