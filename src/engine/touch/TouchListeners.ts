import type { GameNode } from "../GameNode";
import { report } from "../report";
import { isValid } from "../valid";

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
  /** Ancestors hear nothing; this node's other listeners still do. */
  stop(): void;
}

export type TouchListener = (e: TouchInfo) => void;

interface Entry {
  type: TouchType;
  fn: TouchListener;
  owner: object | undefined;
  capture: boolean;
  gone: boolean;
}

/** The touch listeners of one node. */
export class TouchListeners {
  private entries: Entry[] = [];

  get any(): boolean {
    return this.entries.length > 0;
  }

  add(type: TouchType, fn: TouchListener, owner: object | undefined, capture: boolean): void {
    if (this.find(type, fn, owner, capture)) return;
    this.entries = [...this.entries, { type, fn, owner, capture, gone: false }];
  }

  remove(type: TouchType, fn: TouchListener, owner: object | undefined, capture: boolean): void {
    const entry = this.find(type, fn, owner, capture);
    if (entry) this.keep((other) => other !== entry);
  }

  removeAll(type: TouchType): void {
    this.keep((entry) => entry.type !== type);
  }

  /** Listeners added by a listener wait for the next event, removed ones are no longer called. */
  call(info: TouchInfo, capture: boolean): void {
    for (const entry of this.entries) {
      if (entry.gone || entry.type !== info.type || entry.capture !== capture) continue;
      if (entry.owner !== undefined && !isValid(entry.owner)) {
        this.keep((other) => other !== entry);
        continue;
      }
      try {
        entry.fn.call(entry.owner, info);
      } catch (error) {
        report(error);
      }
    }
  }

  private find(type: TouchType, fn: TouchListener, owner: object | undefined, capture: boolean): Entry | undefined {
    return this.entries.find((e) => e.type === type && e.fn === fn && e.owner === owner && e.capture === capture);
  }

  private keep(wanted: (entry: Entry) => boolean): void {
    for (const entry of this.entries) if (!wanted(entry)) entry.gone = true;
    this.entries = this.entries.filter((entry) => !entry.gone);
  }
}
