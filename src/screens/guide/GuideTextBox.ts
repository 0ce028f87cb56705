import { Box, type GameNode, type Label } from "#engine";
import { ContentOffset } from "./GuideModel";
import { centerOf, clampOrCenter, type Rect } from "./guideTargets";

/** Between the hole and the box, and at least between the box and the screen's edge. */
const BG_GAP = 28;
const BG_EDGE_MARGIN = 24;
const MIN_SIZE = { width: 300, height: 150 };
/** What the box is larger than its text. */
const PADDING = { width: 60, height: 40 };
const DEFAULT_Y = 180;

/** The explanation of a step: as large as its text, beside the hole, and always on the screen. */
export class GuideTextBox {
  private readonly box: Box;

  constructor(
    private readonly bg: GameNode,
    private readonly label: Label,
  ) {
    this.box = bg.ensureComponent(Box);
  }

  /** An empty text shows no box. */
  show(text: string, offset: ContentOffset, screen: Rect, hole: Rect | null): void {
    this.bg.active = text !== "";
    if (!text) return;
    this.adjustBgSize(text, screen);
    if (hole) this.positionBgNearHole(hole, offset, screen);
    else this.place(0, DEFAULT_Y, screen);
  }

  hide(): void {
    this.bg.active = false;
  }

  private adjustBgSize(text: string, screen: Rect): void {
    const { label } = this;
    const size = label.node.ensureComponent(Box);
    const maxWidth = screen.right - screen.left - 2 * BG_EDGE_MARGIN - PADDING.width;
    label.fit = "grow";
    label.text = text;
    // Between two clauses, a break reads better than wherever the line happens to be full.
    if (size.width > maxWidth) label.text = text.replace(/[，,]/, "$&\n");
    if (size.width > maxWidth) {
      label.fit = "wrap";
      size.width = maxWidth;
    }
    this.box.setSize(
      Math.max(MIN_SIZE.width, size.width + PADDING.width),
      Math.max(MIN_SIZE.height, size.height + PADDING.height),
    );
  }

  /** On the side that the step asks for, unless the screen's edge would push the box onto the target there. */
  private positionBgNearHole(hole: Rect, offset: ContentOffset, screen: Rect): void {
    const distance = BG_GAP + this.box.height / 2;
    const above = hole.top + distance;
    const below = hole.bottom - distance;
    const [wanted, other] = offset === ContentOffset.Below ? [below, above] : [above, below];
    const { x } = centerOf(hole);
    this.place(x, wanted, screen);
    if (Math.abs(this.bg.y - wanted) > BG_GAP) this.place(x, other, screen);
  }

  private place(x: number, y: number, screen: Rect): void {
    const insetX = this.box.width / 2 + BG_EDGE_MARGIN;
    const insetY = this.box.height / 2 + BG_EDGE_MARGIN;
    this.bg.x = clampOrCenter(x, screen.left + insetX, screen.right - insetX);
    this.bg.y = clampOrCenter(y, screen.bottom + insetY, screen.top - insetY);
  }
}
