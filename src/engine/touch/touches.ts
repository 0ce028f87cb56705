import type { Component } from "../Component";
import { Control } from "../controls/Control";
import { ScrollView } from "../controls/ScrollView";
import { TouchBlocker } from "../controls/TouchBlocker";
import { engine } from "../engine";
import type { GameNode } from "../GameNode";
import type { Class } from "../registry";
import { clock, timers } from "../time";
import { findTarget, isOver } from "./hit";
import { NodeTouchEvent } from "./NodeTouchEvent";
import type { TouchType } from "./TouchListeners";
import { textEntry } from "./textEntry";

/** A finger on the screen, from "start" to "end" or "cancel". */
interface Touch {
  readonly finger: number;
  readonly target: GameNode;
  /** From the target to the root. */
  readonly way: GameNode[];
  readonly startX: number;
  readonly startY: number;
  x: number;
  y: number;
  /** The control that handled "start". */
  control: Control | null;
  /** The scroll views that received "start", the nearest first. */
  readonly views: ScrollView[];
  /** The scroll view that has captured the touch. */
  view: ScrollView | null;
}

/** The second tap of a double tap comes within this time and distance. */
const DOUBLE_TAP = { ms: 350, radius: 64 };

const active: Touch[] = [];
let latest: Touch | null = null;
/** Where touches are ignored, and since when. */
let deadSpot: { x: number; y: number; sinceMs: number } | null = null;

/** Where touches come in, in design units from the lower left corner. Hosts call this between frames. */
export const touches = {
  press(finger: number, x: number, y: number): void {
    touches.cancel(finger);
    if (isOnDeadSpot(x, y)) return;
    const target = findTarget(x, y);
    leaveEditBox(target);
    if (target === null) return;
    const touch: Touch = { finger, target, way: [], startX: x, startY: y, x, y, control: null, views: [], view: null };
    active.push(touch);
    latest = touch;
    send("start", touch);
    // A tap that stops a gliding list must not click whatever happens to lie under the finger.
    const running = touch.views.filter((view) => view._catch())[0];
    if (running && active.includes(touch)) takeOver(touch, running);
  },

  move(finger: number, x: number, y: number): void {
    const touch = touchOf(finger);
    if (!touch || (x === touch.x && y === touch.y)) return;
    touch.x = x;
    touch.y = y;
    if (touch.view) {
      touch.view._drag(finger, x, y);
      return;
    }
    if (!touch.target.shown) {
      finish("cancel", touch);
      return;
    }
    const view = furthest(touch.views, x - touch.startX, y - touch.startY);
    if (view) takeOver(touch, view);
    else send("move", touch);
  },

  release(finger: number, x: number, y: number): void {
    touches.move(finger, x, y);
    const touch = touchOf(finger);
    if (!touch) return;
    finish(touch.target.shown && isOver(touch.target, x, y) ? "end" : "cancel", touch);
  },

  /** The platform has cancelled the touch. */
  cancel(finger: number): void {
    const touch = touchOf(finger);
    if (touch) finish("cancel", touch);
  },

  /**
   * If the latest touch was on `node` or one of its descendants, a touch at the same place reaches nothing for a moment.
   * The second tap of a double tap would otherwise act on whatever takes the node's place.
   */
  ignoreDoubleTap(node: GameNode): void {
    if (!latest?.way.includes(node)) return;
    deadSpot = { x: latest.x, y: latest.y, sinceMs: clock.now() };
    latest = null;
  },
};

/** Forgets where the screen was last touched, for a game that starts anew. */
export function forgetTouches(): void {
  latest = null;
  deadSpot = null;
}

function isOnDeadSpot(x: number, y: number): boolean {
  if (deadSpot === null) return false;
  // The device's clock may be set back.
  const isRecent = Math.abs(clock.now() - deadSpot.sinceMs) < DOUBLE_TAP.ms;
  return isRecent && Math.hypot(x - deadSpot.x, y - deadSpot.y) <= DOUBLE_TAP.radius;
}

function touchOf(finger: number): Touch | undefined {
  return active.find((touch) => touch.finger === finger);
}

/** Picks among nested scroll views the one whose axis the finger moves along. The inner one wins a tie. */
function furthest(views: ScrollView[], dx: number, dy: number): ScrollView | null {
  let best: ScrollView | null = null;
  for (const view of views) if (view._reach(dx, dy) > (best?._reach(dx, dy) ?? 0)) best = view;
  return best;
}

function takeOver(touch: Touch, view: ScrollView): void {
  touch.view = view;
  view._grab(touch.finger, touch.x, touch.y);
  send("cancel", touch);
  touch.control?._letGo();
  touch.control = null;
}

function finish(type: "end" | "cancel", touch: Touch): void {
  active.splice(active.indexOf(touch), 1);
  if (touch.view === null) {
    send(type, touch);
    touch.control?._letGo();
  }
  for (const view of touch.views) view._release(touch.finger);
}

/**
 * First the capture listeners from the root down to the target, then the other listeners from the target up, on each
 * node followed by the action of its control. Only the first control on the way acts.
 */
function send(type: TouchType, touch: Touch): void {
  const { target, way } = touch;
  const event = new NodeTouchEvent(type, touch.finger, touch.x, touch.y, target);
  // Nodes that got "start" also get "end", even if the target has left the tree meanwhile.
  if (target.shown) {
    way.length = 0;
    for (let node: GameNode | null = target; node !== null; node = node.parent) way.push(node);
  }
  for (let i = way.length - 1; i >= 0; i--) {
    hear(way[i]!, event, true);
    if (event.stopped && i > 0) return;
  }
  let acted = false;
  for (const node of way) {
    hear(node, event, false);
    const control = acted ? null : working(node, Control);
    if (control) {
      acted = true;
      if (type === "start") touch.control = control;
      control._act(event);
    }
    const view = type === "start" ? working(node, ScrollView) : null;
    if (view) touch.views.push(view);
    if (event.stopped || working(node, TouchBlocker)) return;
  }
}

function hear(node: GameNode, event: NodeTouchEvent, capture: boolean): void {
  if (node._destroyed) return;
  event.node = node;
  node._touches?.call(event, capture);
}

function working<T extends Component>(node: GameNode, type: Class<T>): T | null {
  for (const component of node._components) {
    if (component instanceof type && component.enabled && !component._destroyed) return component;
  }
  return null;
}

/** In a browser the input element detects the loss of focus by itself. */
function leaveEditBox(target: GameNode | null): void {
  const { focus, host } = textEntry;
  if (focus && !host && focus.node !== target) focus.finish(focus.text);
}

const cancelHidden = (): void => {
  for (const touch of active.filter((each) => !each.target.shown && !each.view)) finish("cancel", touch);
};

engine.drawn.on(() => {
  for (let i = 0; i < active.length; i++) {
    const { target, view } = active[i]!;
    if (target.shown || view) continue;
    timers.after(0, cancelHidden);
    return;
  }
});
