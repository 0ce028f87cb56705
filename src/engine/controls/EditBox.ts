import type { Label } from "../look/Label";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import { watch } from "../watched";
import { Control } from "./Control";

/** A field that the player types into. The device's own input stands over it meanwhile, see `textEntry`. */
export class EditBox extends Control {
  declare text: string;
  declare placeholder: string;
  /** In characters; 0 for no limit. */
  maxLength = 0;
  /** Shows the text or, fainter, the placeholder. By default the first label below the node. */
  label: Label | null = null;
  /** When the player has finished, not at each key. */
  readonly ended = new Signal<[EditBox]>();

  _show(): void {}
}

watch(EditBox, { text: "", placeholder: "" }, (box) => box._show());

registerComponent("EditBox", EditBox, ["label", "maxLength", "placeholder", "text"]);
