/*
 * Holds one opacity value for its node and reports a changed look when a different value is set.
 */
import { Component } from "../Component";
import { Change, noteChange } from "../changes";
import { registerComponent } from "../registry";

/** Fades its node and all below it. */
export class Opacity extends Component {
  static readonly _single = true;
  private _opacity = 255;

  /** 0 to 255. Hot. */
  get opacity(): number {
    return this._opacity;
  }

  set opacity(value: number) {
    // An equal value costs no redraw, and a destroyed component keeps its last one.
    if (value === this._opacity || this._destroyed) return;
    this._opacity = value;
    noteChange(this.node, Change.Look);
  }
}

registerComponent("Opacity", Opacity, ["opacity"]);
