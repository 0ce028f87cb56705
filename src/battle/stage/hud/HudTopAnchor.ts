import { Component, registerComponent, view } from "#engine";

/** The screen height that the HUD is drawn for. */
const DESIGN_HEIGHT = 1280;
/** Tall phones have a notch: of their extra height this much stays free above the HUD. */
const NOTCH_CLEARANCE = 90;

/** Lifts the HUD to the top of a tall screen. It hangs in the battle world, where no canvas could align it. */
export class HudTopAnchor extends Component {
  override onLoad(): void {
    this.node.y = Math.max(0, view.height - DESIGN_HEIGHT - NOTCH_CLEARANCE);
  }
}

registerComponent("HudTopAnchor", HudTopAnchor);
