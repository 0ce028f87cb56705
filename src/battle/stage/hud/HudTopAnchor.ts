import { Component, registerComponent, view } from "#engine";
import { QoWidget } from "#framework";

/** The screen height that the HUD is drawn for. */
const DESIGN_HEIGHT = 1280;
/** Tall phones have a notch: of their extra height this much stays free above the HUD. */
const NOTCH_CLEARANCE = 90;

/** Lifts the HUD to the top of a tall screen. It hangs in the battle world, where no canvas could align it. */
export class HudTopAnchor extends Component {
  override onLoad(): void {
    view.resized.on(this.lift, this);
    this.lift();
  }

  private lift(): void {
    const extra = view.height - DESIGN_HEIGHT;
    const belowMenuButton = extra - QoWidget.menuButtonBottom;
    this.node.y = Math.min(Math.max(0, extra - NOTCH_CLEARANCE), belowMenuButton);
  }
}

registerComponent("HudTopAnchor", HudTopAnchor);
