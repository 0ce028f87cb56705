import { Component } from "../Component";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import { callHandlers, type Handler } from "./handlers";
import { Toggle } from "./Toggle";

/** Keeps exactly one of the toggles on its direct children checked. */
export class ToggleGroup extends Component {
  handlers: Handler[] = [];
  /** With the toggle that is on now. */
  readonly checked = new Signal<[Toggle]>();

  /** In the order of the children. */
  get toggles(): Toggle[] {
    return this.node.children.flatMap((child) => child.get(Toggle) ?? []);
  }

  override onLoad(): void {
    const { toggles } = this;
    if (!toggles.some((toggle) => toggle.checked)) toggles[0]?._mark(true);
  }

  _choose(chosen: Toggle): void {
    for (const toggle of this.toggles) if (toggle !== chosen && toggle.checked) toggle._change(false);
    chosen._change(true);
    if (!this._loaded) return;
    callHandlers(this.handlers, chosen);
    this.checked.emit(chosen);
  }
}

registerComponent("ToggleGroup", ToggleGroup, ["handlers"]);
