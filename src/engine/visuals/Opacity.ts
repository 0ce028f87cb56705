/*
 * Holds an opacity value and marks the node visually dirty when it changes.
 */
import { Component } from "../Component";
import { Dirty, markDirty } from "../dirty";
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
    // Writing 255 to a new component marks nothing. Other values are stored without clamping.
    if (value === this._opacity || this._destroyed) return;
    this._opacity = value;
    markDirty(this.node, Dirty.Visual);
  }
}

registerComponent("Opacity", Opacity, ["opacity"]);
