import { Box, type Color, Drawing, GameNode } from "#engine";

const LINE_WIDTH = 2;

/** One kind of debug drawing, kept as a named child of each entity's node. */
export class DebugOverlay {
  constructor(
    private readonly name: string,
    private readonly stroke: Color,
    private readonly fill: Color,
  ) {}

  /** Draws the overlay anew from the path that `trace` lays out. */
  draw(parent: GameNode, trace: (drawing: Drawing) => void): void {
    const drawing = (parent.child(this.name) ?? this.create(parent)).ensureComponent(Drawing);
    drawing.clear();
    drawing.lineWidth = LINE_WIDTH;
    drawing.stroke = this.stroke;
    drawing.fill = this.fill;
    trace(drawing);
    drawing.fillPath();
    drawing.strokePath();
  }

  remove(parent: GameNode): void {
    parent.child(this.name)?.destroy();
  }

  private create(parent: GameNode): GameNode {
    const node = new GameNode(this.name);
    node.layer = parent.layer;
    node.addComponent(Box);
    parent.add(node);
    return node;
  }
}
