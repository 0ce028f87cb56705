import type { EditBox } from "../controls/EditBox";
import type { Slider } from "../controls/Slider";
import type { GameNode, Point } from "../GameNode";
import { Box } from "../layout/Box";
import { touches } from "../touch/touches";

const FINGER = 0;
const point: Point = { x: 0, y: 0 };

/** Simulated touches, for tests and the console. They go through the ordinary hit test. */
export const finger = {
  press(x: number, y: number): void {
    point.x = x;
    point.y = y;
    touches.press(FINGER, x, y);
  },
  move(x: number, y: number): void {
    point.x = x;
    point.y = y;
    touches.move(FINGER, x, y);
  },
  release: (): void => touches.release(FINGER, point.x, point.y),

  /** Touches the middle of a node's box. */
  tap(node: GameNode): void {
    touchAt(node, 0.5);
  },

  type(box: EditBox, text: string): void {
    finger.tap(box.node);
    box.finish(text);
  },

  slide(slider: Slider, progress: number): void {
    touchAt(slider.node, progress);
  },
};

/** @param ratio of the width, from the left */
function touchAt(node: GameNode, ratio: number): void {
  if (!node.shown) throw new Error(`"${node.name}" cannot be touched: it is not shown`);
  const { width, height, anchorX, anchorY } = node.ensureComponent(Box);
  node.toWorld((ratio - anchorX) * width, (0.5 - anchorY) * height, point);
  const { x, y } = point;
  touches.press(FINGER, x, y);
  touches.release(FINGER, x, y);
}
