import { Box, type GameNode, ScrollView, StackLayout } from "#engine";

const VIEW = "ScrollView/view";
const HIGH = ["panel", "well", "ScrollView", VIEW];
const ABOVE = ["title", "panel/ribbon"];
const BELOW = ["sureBtn"];
/** Of what scrolls: one row. */
const LEAST = 88;

/** A popup that is as high as what scrolls in its well. At most it has the height of its prefab. */
export class FittingWindow {
  private readonly most: number;

  constructor(private readonly popup: GameNode) {
    this.most = popup.findByPath(VIEW)!.ensureComponent(Box).height;
  }

  /** Shows the beginning, in a window of the right size. */
  fit(): void {
    const content = this.popup.findByPath(`${VIEW}/content`)!;
    content.ensureComponent(StackLayout).arrange();
    const height = Math.min(this.most, Math.max(LEAST, content.ensureComponent(Box).height));
    const growth = height - this.popup.findByPath(VIEW)!.ensureComponent(Box).height;
    for (const path of HIGH) this.popup.findByPath(path)!.ensureComponent(Box).height += growth;
    this.shift(ABOVE, growth / 2);
    this.shift(BELOW, -growth / 2);
    this.popup.findByPath("ScrollView")!.ensureComponent(ScrollView).jump(0, 0);
  }

  private shift(paths: string[], way: number): void {
    for (const path of paths) {
      const node = this.popup.findByPath(path);
      if (node) node.y += way;
    }
  }
}
