import { Arranger, Box, type GameNode, ScrollView } from "../engine";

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
    this.most = popup.at(VIEW)!.need(Box).height;
  }

  /** Shows the beginning, in a window of the right size. */
  fit(): void {
    const content = this.popup.at(`${VIEW}/content`)!;
    content.need(Arranger).arrange();
    const height = Math.min(this.most, Math.max(LEAST, content.need(Box).height));
    const growth = height - this.popup.at(VIEW)!.need(Box).height;
    for (const path of HIGH) this.popup.at(path)!.need(Box).height += growth;
    this.shift(ABOVE, growth / 2);
    this.shift(BELOW, -growth / 2);
    this.popup.at("ScrollView")!.need(ScrollView).jump(0, 0);
  }

  private shift(paths: string[], way: number): void {
    for (const path of paths) {
      const node = this.popup.at(path);
      if (node) node.y += way;
    }
  }
}
