import type { TouchInfo } from "../touch/TouchListeners";
import { TouchTarget } from "../touch/TouchTarget";

/** A component that handles touches of its node. Only the first control on a touch's path handles it. */
export abstract class Control extends TouchTarget {
  /** After the node's own listeners. */
  abstract _act(info: TouchInfo): void;

  /** The touch whose "start" this control handled is over, for whatever reason. */
  _letGo(): void {}
}
