import { Component } from "../Component";
import { registerComponent } from "../registry";
import { Box } from "./Box";

/** Clips drawing and touches below its node to its box. */
export class Mask extends Component {
  override _attached(): void {
    this.node.ensureComponent(Box);
  }
}

registerComponent("Mask", Mask);
