import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import type { TouchInfo } from "../touch/TouchListeners";
import { textEntry } from "../touch/textEntry";
import { type Color, WHITE } from "../visuals/Color";
import { Label } from "../visuals/Label";
import { watch } from "../watched";
import { Control } from "./Control";

/** Opacity of the placeholder relative to the text. */
const FAINT = 0.5;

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
  private ink: Readonly<Color> = WHITE;

  override onLoad(): void {
    this.label ??= this.node.findComponent(Label);
    if (this.label) this.ink = this.label.color;
    this._show();
  }

  override onDisable(): void {
    if (textEntry.focus !== this) return;
    textEntry.focus = null;
    textEntry.host?.close(this);
    this._show();
  }

  override _act(info: TouchInfo): void {
    if (info.type !== "end" || textEntry.focus === this) return;
    textEntry.focus = this;
    this._show();
    textEntry.host?.open(this);
  }

  /** The player has typed this and is done. */
  finish(text: string): void {
    if (this._destroyed) return;
    if (textEntry.focus === this) textEntry.focus = null;
    this.text = this.maxLength > 0 ? [...text].slice(0, this.maxLength).join("") : text;
    this._show();
    this.ended.emit(this);
  }

  _show(): void {
    const { label, ink } = this;
    if (!this._loaded || !label) return;
    // The input covers the label while the player types.
    const empty = this.text === "";
    label.text = textEntry.focus === this && textEntry.host ? "" : empty ? this.placeholder : this.text;
    label.color = empty ? { ...ink, a: ink.a * FAINT } : ink;
  }
}

watch(EditBox, { text: "", placeholder: "" }, (box) => box._show());

registerComponent("EditBox", EditBox, ["label", "maxLength", "placeholder", "text"]);
