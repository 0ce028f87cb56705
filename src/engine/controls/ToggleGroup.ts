import { Component } from "../Component";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import type { Handler } from "./handlers";
import { Toggle } from "./Toggle";

/** Keeps exactly one of the toggles on its direct children checked. */
export class ToggleGroup extends Component {
  handlers: Handler[] = [];
  readonly checked = new Signal<[Toggle]>();

  /** In the order of the children. */
  get toggles(): Toggle[] {
    return this.node.children.flatMap((child) => child.get(Toggle) ?? []);
  }
}

registerComponent("ToggleGroup", ToggleGroup, ["handlers"]);
