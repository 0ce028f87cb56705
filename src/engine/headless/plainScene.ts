import { GameNode } from "../GameNode";
import { Camera } from "../layout/Camera";
import { Canvas } from "../layout/Canvas";

/** A scene with nothing but the canvas `UI` and the `Camera` that shows it, for tests and tools. */
export function plainScene(): { root: GameNode; canvas: GameNode; camera: Camera } {
  const root = new GameNode("scene");
  const canvas = new GameNode("UI");
  canvas.addComponent(Canvas);
  const camera = new GameNode("Camera").addComponent(Camera);
  camera.fitView = true;
  root.add(canvas);
  root.add(camera.node);
  return { root, canvas, camera };
}
