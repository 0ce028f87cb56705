import type { TouchInfo } from "../touch/TouchListeners";
import { TouchTarget } from "../touch/TouchTarget";

/** A component that acts on touches of its node. The first control on the way of a touch acts, and no other. */
export abstract class Control extends TouchTarget {
  /** After the node's own listeners. */
  abstract _act(info: TouchInfo): void;

  /** The finger whose "start" this control acted on is gone, however that came about. */
  _letGo(): void {}
}
