import { Component } from "../Component";
import { Box } from "../layout/Box";
import { registerComponent } from "../registry";

/** Takes every touch on its box. Nodes behind and above hear nothing. */
export class TouchBlocker extends Component {
  override _attached(): void {
    this.node.need(Box);
  }
}

registerComponent("TouchBlocker", TouchBlocker);
