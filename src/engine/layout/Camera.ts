import { Component } from "../Component";
import { Layer } from "../GameNode";
import { registerComponent } from "../registry";
import type { RenderTexture } from "./RenderTexture";

/** The cameras that are shown, in no order. */
export const cameras: Camera[] = [];

/** Draws the shown nodes of its layers, seen from its node's world position. Angle and scale do not count. */
export class Camera extends Component {
  /** Half the height of the shown world. */
  orthoHeight = 640;
  layers: number[] = [Layer.UI];
  /** Ascending; later cameras draw on top. */
  priority = 0;
  /** Null for the screen. */
  target: RenderTexture | null = null;
  /** Shows exactly the canvas, whatever the node's position. */
  fitView = false;

  override onEnable(): void {
    cameras.push(this);
  }

  override onDisable(): void {
    cameras.splice(cameras.indexOf(this), 1);
  }
}

registerComponent("Camera", Camera, ["orthoHeight", "layers", "priority", "target", "fitView"]);
