import { Component } from "../Component";
import { Box } from "../layout/Box";

/** A component that makes its node a target of touches, listeners or not. */
export abstract class TouchTarget extends Component {
  override _attached(): void {
    this.node.ensureComponent(Box);
  }
}
