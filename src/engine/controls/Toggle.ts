import type { GameNode } from "../GameNode";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import { Control } from "./Control";
import type { Handler } from "./handlers";

/** A switch. In a `ToggleGroup` it is one of several, of which exactly one is on. */
export class Toggle extends Control {
  /** Shown while checked. */
  mark: GameNode | null = null;
  handlers: Handler[] = [];
  /** At once, at every change of `checked`, by tap or by code. */
  readonly changed = new Signal<[Toggle]>();
  private _checked = false;

  get checked(): boolean {
    return this._checked;
  }

  set checked(value: boolean) {
    this._checked = value;
  }
}

registerComponent("Toggle", Toggle, ["mark", "handlers", "checked"]);
