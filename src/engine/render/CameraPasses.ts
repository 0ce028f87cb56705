/*
 * Turns the cameras into passes sorted by priority, each with the world rectangle it shows. The
 * passes persist between frames, so `aim` can compare a camera with what its pass last held. The
 * result of `refresh` tells the renderer to draw even when no node has changed.
 */
import { type Camera, cameras } from "../layout/Camera";
import type { RenderTexture } from "../layout/RenderTexture";
import { view } from "../layout/view";

/** One camera's render pass: what part of the world it shows, and where. */
export class CameraPass {
  camera!: Camera;
  target: RenderTexture | null = null;
  priority = 0;
  /** The first one on its target. */
  clears = true;
  left = 0;
  bottom = 0;
  width = 0;
  height = 0;
}

/** The passes of all cameras in drawing order. */
export class CameraPasses {
  list: CameraPass[] = [];

  /** Reads the cameras. True when any pass has changed. Allocates only for new cameras. */
  refresh(): boolean {
    let changed = this.list.length !== cameras.length;
    // Catches a camera that was swapped for another, which leaves the length the same.
    for (let i = 0; i < this.list.length; i++) if (!this.list[i]!.camera._on) changed = true;
    if (changed) this.list = cameras.map((camera) => Object.assign(new CameraPass(), { camera }));
    let ordered = true;
    for (let i = 0; i < this.list.length; i++) {
      const pass = this.list[i]!;
      if (aim(pass)) changed = true;
      if (i > 0 && this.list[i - 1]!.priority > pass.priority) ordered = false;
    }
    // The sort is stable: cameras of equal priority keep their order.
    if (!ordered) this.list.sort((a, b) => a.priority - b.priority);
    // Must follow the sort, since the first pass on a target clears it and a later one would wipe
    // what is drawn.
    if (changed) for (let i = 0; i < this.list.length; i++) this.list[i]!.clears = this.isFirstOnTarget(i);
    return changed;
  }

  private isFirstOnTarget(index: number): boolean {
    for (let i = 0; i < index; i++) if (this.list[i]!.target === this.list[index]!.target) return false;
    return true;
  }
}

function aim(pass: CameraPass): boolean {
  // This `target` is the one from the last refresh, to be compared with the camera's current one.
  const { camera, target } = pass;
  const shape = camera.target ?? view;
  const height = camera.fitView ? view.height : camera.orthoHeight * 2;
  // With an `orthoHeight` of 50 and a target of 200 by 100, the pass is 100 high and 200 wide; a
  // camera at x 300 then has its left edge at 200.
  const width = camera.fitView ? view.width : (height * shape.width) / shape.height;
  const left = camera.fitView ? 0 : camera.node.worldX - width / 2;
  const bottom = camera.fitView ? 0 : camera.node.worldY - height / 2;
  const same =
    left === pass.left &&
    bottom === pass.bottom &&
    width === pass.width &&
    height === pass.height &&
    camera.priority === pass.priority &&
    camera.target === target;
  if (same) return false;
  pass.left = left;
  pass.bottom = bottom;
  pass.width = width;
  pass.height = height;
  pass.priority = camera.priority;
  pass.target = camera.target;
  return true;
}
