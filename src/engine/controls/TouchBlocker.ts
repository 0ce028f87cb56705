import { registerComponent } from "../registry";
import { TouchTaker } from "../touch/TouchTaker";

/** Takes every touch on its box. Nodes behind and above hear nothing. */
export class TouchBlocker extends TouchTaker {}

registerComponent("TouchBlocker", TouchBlocker);
