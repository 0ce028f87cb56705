import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import { callHandlers, type Handler } from "./handlers";
import { Toggle, ToggleOwner } from "./Toggle";

/** Keeps exactly one of the toggles on its direct children checked. */
export class ToggleGroup extends ToggleOwner {
  handlers: Handler[] = [];
  /** The signal carries the toggle that is on now. */
  readonly checked = new Signal<[Toggle]>();

  /** In the order of the children. */
  get toggles(): Toggle[] {
    return this.node.children.flatMap((child) => child.getComponent(Toggle) ?? []);
  }

  override onLoad(): void {
    const { toggles } = this;
    if (!toggles.some((toggle) => toggle.checked)) toggles[0]?._mark(true);
  }

  _choose(chosen: Toggle): void {
    // Listeners see exactly one toggle on, and may switch to another one.
    for (const toggle of [...this._leaveOnly(chosen), chosen]) if (chosen.checked) toggle._tell();
    if (!this._loaded || !chosen.checked) return;
    callHandlers(this.handlers, chosen);
    if (chosen.checked) this.checked.emit(chosen);
  }

  /** Checks the toggle without notifying listeners. Returns the others that were on. */
  _leaveOnly(chosen: Toggle): Toggle[] {
    const others = this.toggles.filter((toggle) => toggle !== chosen && toggle.checked);
    for (const other of others) other._mark(false);
    chosen._mark(true);
    return others;
  }
}

registerComponent("ToggleGroup", ToggleGroup, ["handlers"]);
