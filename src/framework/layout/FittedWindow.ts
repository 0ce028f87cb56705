import { Box, type GameNode, ScrollView, StackLayout, Widget } from "#engine";
import { GameUtil } from "../GameUtil";

interface Limits {
  /** Default 0. */
  min?: number;
  /** Default: the height that the area has in the prefab. */
  max?: number;
}

/**
 * Makes a window as high as what it shows. The area grows or shrinks around its centre; siblings that enclose it (panel,
 * well) do the same, those above it move up and those below it move down.
 */
export class FittedWindow {
  private readonly box: Box;
  private readonly min: number;
  private readonly max: number;

  /** @param area the node that shows the content: a list, a scroll view or a container of rows */
  constructor(
    private readonly area: GameNode,
    { min = 0, max }: Limits = {},
  ) {
    this.box = area.ensureComponent(Box);
    this.min = min;
    this.max = max ?? this.box.height;
  }

  fit(contentHeight: number): void {
    const { area, box } = this;
    const growth = GameUtil.clamp(contentHeight, this.min, this.max) - box.height;
    if (growth === 0) return;
    const bottom = area.y - box.height * box.anchorY;
    this.makeRoom(area.parent!, bottom, bottom + box.height, growth);
  }

  /** For an area that is a column of rows itself: a `StackLayout` without `resize`. */
  fitRows(): void {
    const { gapY, padding } = this.area.getComponent(StackLayout)!;
    const rows = this.area.children.filter(({ active }) => active);
    const gaps = gapY * Math.max(0, rows.length - 1) + 2 * padding;
    this.fit(rows.reduce((height, row) => height + row.ensureComponent(Box).height, gaps));
  }

  /** For a scroll view whose content is a `StackLayout`: fits the content and shows its beginning. */
  fitScrollContent(): void {
    const scroll = this.area.getComponent(ScrollView)!;
    scroll.content.getComponent(StackLayout)!.arrange();
    this.fit(scroll.content.ensureComponent(Box).height);
    scroll.jump(0, 0);
  }

  /** `bottom` and `top` are the area's edges in the space of `parent`. */
  private makeRoom(parent: GameNode, bottom: number, top: number, growth: number): void {
    for (const node of parent.children) {
      // Widgets follow their parent by themselves.
      if (node.getComponent(Widget)) continue;
      const box = node.getComponent(Box);
      if (!box || !(node === this.area || encloses(box, bottom - node.y, top - node.y))) {
        node.y += (Math.sign(node.y - (bottom + top) / 2) * growth) / 2;
        continue;
      }
      if (node !== this.area) this.makeRoom(node, bottom - node.y, top - node.y, growth);
      node.y += (box.anchorY - 0.5) * growth;
      box.height += growth;
    }
  }
}

function encloses({ height, anchorY }: Box, bottom: number, top: number): boolean {
  return -height * anchorY <= bottom && height * (1 - anchorY) >= top;
}
