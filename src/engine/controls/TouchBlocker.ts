import { registerComponent } from "../registry";
import { TouchTarget } from "../touch/TouchTarget";

/** Swallows every touch on its box: neither the nodes behind it nor its ancestors receive it. */
export class TouchBlocker extends TouchTarget {}

registerComponent("TouchBlocker", TouchBlocker);
