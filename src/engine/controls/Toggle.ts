import { Component } from "../Component";
import type { GameNode } from "../GameNode";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import type { TouchInfo } from "../touch/TouchListeners";
import { Control } from "./Control";
import { callHandlers, type Handler } from "./handlers";

/** What a toggle needs of its `ToggleGroup`. */
export abstract class ToggleOwner extends Component {
  abstract _choose(chosen: Toggle): void;
  abstract _leaveOnly(chosen: Toggle): Toggle[];
}

/** A switch. In a `ToggleGroup` it is one of several, of which exactly one is on. */
export class Toggle extends Control {
  /** Shown while checked. */
  mark: GameNode | null = null;
  /** Called after `changed`. */
  handlers: Handler[] = [];
  /** At once, at every change of `checked`, by tap or by code. */
  readonly changed = new Signal<[Toggle]>();
  private _checked = false;

  get checked(): boolean {
    return this._checked;
  }

  set checked(value: boolean) {
    if (value === this._checked || this._destroyed) return;
    const { group } = this;
    if (group) {
      if (value) group._choose(this);
      return;
    }
    this._mark(value);
    this._tell();
  }

  override onLoad(): void {
    this._mark(this._checked);
    // It may have been checked before it came into a group where another one is on.
    if (this._checked) this.group?._leaveOnly(this);
  }

  override _act(info: TouchInfo): void {
    if (info.type === "end") this.checked = !this._checked;
  }

  _tell(): void {
    this.changed.emit(this);
    if (this._loaded) callHandlers(this.handlers, this);
  }

  /** Sets the state without notifying listeners. */
  _mark(value: boolean): void {
    this._checked = value;
    if (this.mark) this.mark.active = value;
  }

  private get group(): ToggleOwner | null {
    return this.node.parent?.getComponent(ToggleOwner) ?? null;
  }
}

registerComponent("Toggle", Toggle, ["mark", "handlers", "checked"]);
