import { registerComponent } from "../registry";
import { TouchTarget } from "../touch/TouchTarget";

/** Takes every touch on its box. Nodes behind and above hear nothing. */
export class TouchBlocker extends TouchTarget {}

registerComponent("TouchBlocker", TouchBlocker);
