import { componentTimers } from "./componentTimers";
import { Dirty, markDirty } from "./dirty";
import type { GameNode } from "./GameNode";
import { queueDestroy, turnOff, turnOn } from "./lifecycle";

/** A behaviour or a visual attached to a node. Fields beginning with an underscore belong to the engine. */
export abstract class Component {
  readonly node!: GameNode;

  _destroyed = false;
  _loaded = false;
  /** `onDestroy` is due even if it never loads. */
  _needsDestroy = false;
  _started = false;
  /** Enabled and shown, between `onEnable` and `onDisable`. */
  _on = false;
  /** Index in the engine's list of updated components, -1 for none. */
  _slot = -1;
  private _enabled = true;

  get enabled(): boolean {
    return this._enabled;
  }

  set enabled(value: boolean) {
    if (value === this._enabled || this._destroyed) return;
    this._enabled = value;
    markDirty(this.node, Dirty.Visual);
    if (value && this._loaded && this.node.shown) turnOn(this);
    else if (!value && this._on) turnOff(this);
  }

  onLoad(): void {}
  onEnable(): void {}
  start(): void {}
  onDisable(): void {}
  onDestroy(): void {}
  update?(dt: number): void;

  /** The engine's own components prepare their node here, before stored fields are written. */
  _attached(): void {}

  /** `onDestroy` runs only after `onLoad`. A component that is set up from outside, maybe while hidden, asks for it here. */
  protected requireOnDestroy(): void {
    this._needsDestroy = true;
  }

  /** Calls `fn` once, in the next frame at the earliest. The timer pauses while the component is disabled. */
  after(sec: number, fn: () => void): void {
    if (!this._destroyed) componentTimers.start(this, sec, fn, false);
  }

  every(sec: number, fn: () => void): void {
    if (!this._destroyed) componentTimers.start(this, sec, fn, true);
  }

  cancel(fn: () => void): void {
    componentTimers.cancel(this, fn);
  }

  /** Removes this component only. */
  destroy(): void {
    if (this._destroyed) return;
    this._destroyed = true;
    this.node._drop(this);
    queueDestroy([this]);
  }
}
