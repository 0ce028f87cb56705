import type { SpriteFrame } from "../assets/pictures";
import type { GameNode } from "../GameNode";
import { registerComponent } from "../registry";
import { watch } from "../watched";
import { Control } from "./Control";
import type { Handler } from "./handlers";

/**
 * Calls its handlers, then the node's "click" listeners, when a finger lifts over it. How it answers a touch is up to
 * these fields, all of them optional:
 *
 * - `press`: scale while pressed, such as 0.96; it comes back with a small spring
 * - `pressed`, `disabled`: pictures of these states for the `Sprite` of the node; `normal` is taken from it
 * - `caption`: a node that lies 3 lower while pressed
 */
export class Button extends Control {
  /** A button that is not still takes touches. */
  declare interactable: boolean;
  handlers: Handler[] = [];

  press = 1;
  normal: SpriteFrame | null = null;
  pressed: SpriteFrame | null = null;
  disabled: SpriteFrame | null = null;
  caption: GameNode | null = null;

  _show(): void {}
}

watch(Button, { interactable: true }, (button) => button._show());

registerComponent("Button", Button, ["press", "normal", "pressed", "disabled", "caption", "handlers", "interactable"]);
