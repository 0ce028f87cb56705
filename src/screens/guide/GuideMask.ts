/*
 * Paints the dimmed area and lays four touch blockers over the same four rectangles, so that what
 * looks dark and what swallows touches agree. The blockers are created once and moved at each
 * show. Hiding deactivates their parent, which takes the blockers along.
 */
import { Box, type Color, Drawing, GameNode, TouchBlocker } from "#engine";
import { centerOf, type Rect } from "./guideTargets";

const MASK_COLOR: Color = { r: 0, g: 0, b: 0, a: 153 };

/** Darkens and blocks the whole screen but a hole. The hole has no node, so touches there reach the game. */
export class GuideMask {
  /** Above, below, left and right of the hole. */
  readonly blockers: readonly GameNode[];
  private readonly drawing: Drawing;

  constructor(private readonly node: GameNode) {
    this.drawing = node.ensureComponent(Drawing);
    this.drawing.fill = MASK_COLOR;
    this.blockers = Array.from({ length: 4 }, () => {
      const blocker = new GameNode("blocker");
      blocker.addComponent(TouchBlocker);
      node.add(blocker);
      return blocker;
    });
  }

  show(screen: Rect, hole: Rect): void {
    // Same order as blockers. The first two span the whole width and the other two only the hole's
    // height, so none overlap.
    const areas: Rect[] = [
      { ...screen, bottom: hole.top },
      { ...screen, top: hole.bottom },
      { ...hole, left: screen.left, right: hole.left },
      { ...hole, left: hole.right, right: screen.right },
    ];
    this.drawing.clear();
    for (const [index, area] of areas.entries()) this.cover(area, this.blockers[index]);
    this.drawing.fillPath();
    this.node.active = true;
  }

  hide(): void {
    this.node.active = false;
  }

  private cover(area: Rect, blocker: GameNode): void {
    const width = area.right - area.left;
    const height = area.top - area.bottom;
    // A hole that touches or passes the screen's edge leaves no room on that side, so that blocker
    // is switched off.
    blocker.active = width > 0 && height > 0;
    if (!blocker.active) return;
    this.drawing.rect(area.left, area.bottom, width, height);
    Object.assign(blocker, centerOf(area));
    blocker.ensureComponent(Box).setSize(width, height);
  }
}
