import { Component } from "../Component";
import { Box } from "../layout/Box";
import type { TouchInfo } from "../touch/TouchListeners";

/** A component that acts on touches of its node. The first control on the way of a touch acts, and no other. */
export abstract class Control extends Component {
  override _attached(): void {
    this.node.need(Box);
  }

  /** After the node's own listeners. */
  _act(_info: TouchInfo): void {}

  /** The finger that this control was the first to hear is gone, however that came about. */
  _letGo(): void {}
}
