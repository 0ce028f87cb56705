import { type Camera, cameras } from "../layout/Camera";
import type { RenderTexture } from "../layout/RenderTexture";
import { view } from "../layout/view";

/** One camera's picture: what part of the world it shows, and where. */
export class Shot {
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

/** The pictures of all cameras in drawing order. */
export class Shots {
  list: Shot[] = [];

  /** Looks at the cameras. True when any of them shows something else than before. Allocates only for new cameras. */
  refresh(): boolean {
    let changed = this.list.length !== cameras.length;
    for (const shot of this.list) if (!shot.camera._on) changed = true;
    if (changed) this.list = cameras.map((camera) => Object.assign(new Shot(), { camera }));
    let ordered = true;
    for (let i = 0; i < this.list.length; i++) {
      const shot = this.list[i]!;
      if (aim(shot)) changed = true;
      if (i > 0 && this.list[i - 1]!.priority > shot.priority) ordered = false;
    }
    if (!ordered) this.list.sort((a, b) => a.priority - b.priority);
    if (changed)
      for (const shot of this.list) shot.clears = shot === this.list.find((each) => each.target === shot.target);
    return changed;
  }
}

function aim(shot: Shot): boolean {
  const { camera, target } = shot;
  const shape = camera.target ?? view;
  const height = camera.fitView ? view.height : camera.orthoHeight * 2;
  const width = camera.fitView ? view.width : (height * shape.width) / shape.height;
  const left = camera.fitView ? 0 : camera.node.worldX - width / 2;
  const bottom = camera.fitView ? 0 : camera.node.worldY - height / 2;
  const same =
    left === shot.left &&
    bottom === shot.bottom &&
    width === shot.width &&
    height === shot.height &&
    camera.priority === shot.priority &&
    camera.target === target;
  if (same) return false;
  shot.left = left;
  shot.bottom = bottom;
  shot.width = width;
  shot.height = height;
  shot.priority = camera.priority;
  shot.target = camera.target;
  return true;
}
