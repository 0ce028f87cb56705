import type { SpriteFrame } from "../assets/pictures";
import type { GameNode } from "../GameNode";
import { registerComponent } from "../registry";
import { isOver } from "../touch/hit";
import { NodeTouchEvent } from "../touch/NodeTouchEvent";
import type { TouchInfo } from "../touch/TouchListeners";
import { stopTweens, tween } from "../tween";
import { Opacity } from "../visuals/Opacity";
import { Sprite } from "../visuals/Sprite";
import { watch } from "../watched";
import { Control } from "./Control";
import { callHandlers, type Handler } from "./handlers";

const DOWN_SEC = 0.06;
const UP_SEC = 0.14;
/** How far `caption` sinks. */
const SINK = 3;
const PALE = 110;

/**
 * Calls its handlers, then the node's "click" listeners, when a finger lifts over it. How it answers a touch is up to
 * these fields, all of them optional:
 *
 * - `press`: scale while pressed, such as 0.96; it comes back with a small spring
 * - `pressed`, `disabled`: pictures of these states for the `Sprite` of the node; `normal` is taken from it
 * - `caption`: a node that lies 3 lower while pressed, and pale on the picture of the disabled state
 */
export class Button extends Control {
  /** A disabled button still swallows touches. */
  declare interactable: boolean;
  handlers: Handler[] = [];

  press = 1;
  normal: SpriteFrame | null = null;
  pressed: SpriteFrame | null = null;
  disabled: SpriteFrame | null = null;
  caption: GameNode | null = null;

  private held = false;
  private depth = 0;
  private restX = 1;
  private restY = 1;

  /** 0 at rest, 1 when pressed; moved by a tween. */
  get _depth(): number {
    return this.depth;
  }

  set _depth(value: number) {
    const { node } = this;
    if (this.depth === 0) {
      this.restX = node.scaleX;
      this.restY = node.scaleY;
    }
    this.depth = value;
    const scale = 1 + (this.press - 1) * value;
    node.scaleX = this.restX * scale;
    node.scaleY = this.restY * scale;
  }

  override onLoad(): void {
    this._show();
  }

  override onDisable(): void {
    this.hold(false);
    stopTweens(this);
    if (this.depth !== 0) this._depth = 0;
  }

  override _act(info: TouchInfo): void {
    if (info.type === "start") this.hold(true);
    else if (info.type === "move") this.hold(isOver(this.node, info.x, info.y));
    else if (info.type === "end") {
      // First, so that handlers find and change the button as it is at rest.
      this.hold(false);
      if (this.interactable) this.click(info);
    }
  }

  override _letGo(): void {
    this.hold(false);
  }

  /** Puts the picture of the present state on the node. */
  _show(): void {
    const sprite = this._loaded ? this.node.getComponent(Sprite) : null;
    if (sprite === null) return;
    const { frame } = sprite;
    const special = frame !== null && (frame === this.pressed || frame === this.disabled);
    if (!special) this.normal = frame;
    const state = this.interactable ? (this.held ? this.pressed : null) : this.disabled;
    if (state !== null) sprite.frame = state;
    else if (special) sprite.frame = this.normal;
    if (this.disabled !== null && this.caption !== null) this.fade(this.caption);
  }

  private fade(caption: GameNode): void {
    const fading = this.interactable ? caption.getComponent(Opacity) : caption.ensureComponent(Opacity);
    if (fading !== null) fading.opacity = this.interactable ? 255 : PALE;
  }

  private click(info: TouchInfo): void {
    callHandlers(this.handlers, info);
    const { node } = this;
    if (node._destroyed || !node._touches) return;
    const click = new NodeTouchEvent("click", info.finger, info.x, info.y, info.target);
    click.node = node;
    node._touches.call(click, true);
    node._touches.call(click, false);
    if (click.stopped) info.stop();
  }

  private hold(held: boolean): void {
    if (held === this.held || (held && !this.interactable)) return;
    this.held = held;
    this._show();
    if (this.caption) this.caption.y += held ? -SINK : SINK;
    if (this.press === 1) return;
    stopTweens(this);
    tween(this, [held ? { to: { _depth: 1 }, sec: DOWN_SEC } : { to: { _depth: 0 }, sec: UP_SEC, ease: "backOut" }]);
  }
}

watch(Button, { interactable: true }, (button) => button._show());

registerComponent("Button", Button, ["press", "normal", "pressed", "disabled", "caption", "handlers", "interactable"]);
