import { type Canvas, fillParent, GameNode } from "#engine";
import { ViewType } from "./viewEnums";

/** The nodes "UIViews/Layer_…" below the canvas, one for each kind of screen, later kinds in front. */
export class UILayers {
  private readonly layers = new Map<ViewType, GameNode>();

  constructor(canvas: Canvas) {
    const root = new GameNode("UIViews");
    canvas.node.add(root);
    this.addWidget(root);
    for (const type of Object.values(ViewType)) {
      const layer = new GameNode(`Layer_${type}`);
      root.add(layer);
      this.addWidget(layer);
      this.layers.set(type, layer);
    }
  }

  getLayerNode(type: ViewType): GameNode {
    return this.layers.get(type)!;
  }

  /** Stretches the node over its parent, whatever the window does. */
  addWidget(node: GameNode): void {
    fillParent(node);
  }
}
