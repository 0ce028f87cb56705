import { Component } from "../Component";
import { registerComponent } from "../registry";
import { Box } from "./Box";
import { view } from "./view";

/** The canvases that are shown. The last one is in front. */
export const canvases: Canvas[] = [];

/** Keeps its node over the whole view, with the lower left corner at world (0, 0): touch points are world points. */
export class Canvas extends Component {
  override _attached(): void {
    this.node.ensureComponent(Box);
  }

  override onLoad(): void {
    view.resized.on(this.fit, this);
    this.fit();
  }

  override onEnable(): void {
    canvases.push(this);
  }

  override onDisable(): void {
    canvases.splice(canvases.indexOf(this), 1);
  }

  override onDestroy(): void {
    view.resized.off(this.fit, this);
  }

  private fit(): void {
    const box = this.node.ensureComponent(Box);
    box.setSize(view.width, view.height);
    this.node.moveToWorld(view.width * box.anchorX, view.height * box.anchorY);
  }
}

registerComponent("Canvas", Canvas);
