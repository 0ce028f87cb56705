import { isValid } from "#engine";
import type { GameEvent } from "./GameEvent";
import type { GameEventArgs } from "./GameEventArgs";

export type EventKey = GameEvent | "OnProtoMessage" | "RedDotRefresh" | "VIEWPORT_CHANGED";
export type ArgsOf<E extends EventKey> = E extends keyof GameEventArgs ? GameEventArgs[E] : [];

type Handler = (...args: never[]) => void;
type Lifecycle = (...args: unknown[]) => unknown;
type Owner = { onDestroy?: Lifecycle; destroy?: Lifecycle; __evt_no_destroy_warned__?: boolean };

/**
 * The application's event bus. It is synchronous, and a target's subscriptions end when it is destroyed.
 * Handlers are passed unbound and run on their target.
 */
export class EventTrigger {
  private static readonly _subscriptions = new Map<EventKey, Map<object, Set<Handler>>>();
  private static readonly _patchedDestroy = new WeakSet<object>();
  /** Handler sets whose target was removed as a whole: a dispatch under way must not run the rest of them. */
  private static readonly _ended = new WeakSet<Set<Handler>>();

  static on<E extends EventKey, T extends object>(
    event: E,
    handler: (this: T, ...args: ArgsOf<E>) => void,
    target: T,
  ): void {
    if (typeof handler !== "function") {
      console.error(`[EventTrigger] handler must be function when register ${event}`);
      return;
    }
    let targets = EventTrigger._subscriptions.get(event);
    if (!targets) {
      targets = new Map();
      EventTrigger._subscriptions.set(event, targets);
    }
    let handlers = targets.get(target);
    if (!handlers) {
      handlers = new Set();
      targets.set(target, handlers);
      EventTrigger.hookTargetDestroy(target);
    }
    handlers.add(handler as Handler);
  }

  static off<E extends EventKey, T extends object>(
    event: E,
    handler: (this: T, ...args: ArgsOf<E>) => void,
    target: T,
  ): void {
    const targets = EventTrigger._subscriptions.get(event);
    const handlers = targets?.get(target);
    if (!targets || !handlers) return;
    handlers.delete(handler as Handler);
    if (handlers.size > 0) return;
    targets.delete(target);
    if (targets.size === 0) EventTrigger._subscriptions.delete(event);
  }

  /** Ends every subscription under `event`, or every subscription at all. */
  static offAll(event?: EventKey): void {
    for (const key of event === undefined ? [...EventTrigger._subscriptions.keys()] : [event]) {
      for (const handlers of EventTrigger._subscriptions.get(key)?.values() ?? []) EventTrigger._ended.add(handlers);
      EventTrigger._subscriptions.delete(key);
    }
  }

  static offAllByTarget(target: object, event?: EventKey): void {
    for (const key of event === undefined ? EventTrigger._subscriptions.keys() : [event]) {
      const targets = EventTrigger._subscriptions.get(key);
      const handlers = targets?.get(target);
      if (!handlers) continue;
      EventTrigger._ended.add(handlers);
      targets?.delete(target);
    }
  }

  /** Calls every handler before it returns; one that throws is logged and the next one runs. */
  static dispatch<E extends EventKey>(event: E, ...args: ArgsOf<E>): void {
    const targets = EventTrigger._subscriptions.get(event);
    if (!targets || targets.size === 0) return;
    for (const [target, handlers] of [...targets]) {
      for (const handler of [...handlers]) {
        // The last hooks of what was destroyed run at the end of the frame; those of what was never shown don't.
        if (EventTrigger._ended.has(handlers) || !isValid(target)) break;
        try {
          handler.apply(target, args as never[]);
        } catch (error) {
          console.error(`[EventTrigger] handler error on "${event}":`, error);
        }
      }
    }
  }

  /** Patches the target's `onDestroy` (else `destroy`), once, to also end its subscriptions. */
  static hookTargetDestroy(target: object): void {
    if (EventTrigger._patchedDestroy.has(target)) return;
    const owner = target as Owner;
    const name = (["onDestroy", "destroy"] as const).find((key) => typeof owner[key] === "function");
    if (!name) {
      EventTrigger.warnAboutLife(owner);
      return;
    }
    const original = owner[name] as Lifecycle;
    owner[name] = function (this: object, ...args: unknown[]) {
      EventTrigger.offAllByTarget(this);
      return original.apply(this, args);
    };
    EventTrigger._patchedDestroy.add(target);
  }

  private static warnAboutLife(owner: Owner): void {
    if (owner.__evt_no_destroy_warned__) return;
    console.warn(
      "[EventTrigger] target has no onDestroy() or destroy(). Auto-unsubscribe disabled. Pass a Component or lifecycle owner as target:",
      owner,
    );
    owner.__evt_no_destroy_warned__ = true;
  }
}
