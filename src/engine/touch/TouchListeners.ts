/*
 * Holds a node's touch listeners, sorted by phase and event type, with one signal for each pair
 * that was ever used. Adding creates the signal on demand, and `call` emits an event to the signal
 * of its type in one phase. Emptied signals stay in their map for reuse, so whether anything
 * listens depends on the signals, not on the size of the maps.
 */
import type { GameNode } from "../GameNode";
import { Signal } from "../Signal";

export type TouchType = "start" | "move" | "end" | "cancel" | "click";

export interface TouchInfo {
  readonly type: TouchType;
  readonly finger: number;
  readonly x: number;
  readonly y: number;
  /** The touched node. */
  readonly target: GameNode;
  /** The node whose listener runs. */
  readonly node: GameNode;
  /** Keeps the event from the ancestors; this node's other listeners still get it. */
  stop(): void;
}

export type TouchListener = (e: TouchInfo) => void;

/** The touch listeners of one node. */
export class TouchListeners {
  /**
   * Listeners added with `capture` set; `up` has the others.
   */
  private readonly down = new Map<TouchType, Signal<[TouchInfo]>>();
  private readonly up = new Map<TouchType, Signal<[TouchInfo]>>();

  get any(): boolean {
    return hasAny(this.down) || hasAny(this.up);
  }

  add(type: TouchType, fn: TouchListener, owner: object | undefined, capture: boolean): void {
    const signals = this.of(capture);
    let signal = signals.get(type);
    if (!signal) {
      signal = new Signal();
      signals.set(type, signal);
    }
    signal.on(fn, owner);
  }

  /**
   * Needs the same type and `capture` as `add`, since the other phase is not searched. Does
   * nothing if the type has no signal.
   */
  remove(type: TouchType, fn: TouchListener, owner: object | undefined, capture: boolean): void {
    this.of(capture).get(type)?.off(fn, owner);
  }

  /**
   * Clears both phases, whoever owns the listeners.
   */
  removeAll(type: TouchType): void {
    this.down.get(type)?.clear();
    this.up.get(type)?.clear();
  }

  call(info: TouchInfo, capture: boolean): void {
    this.of(capture).get(info.type)?.emit(info);
  }

  private of(capture: boolean): Map<TouchType, Signal<[TouchInfo]>> {
    return capture ? this.down : this.up;
  }
}

function hasAny(signals: Map<TouchType, Signal<[TouchInfo]>>): boolean {
  for (const signal of signals.values()) if (!signal.empty) return true;
  return false;
}
