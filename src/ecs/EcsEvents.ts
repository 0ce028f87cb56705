import { ecsLog } from "./ecsLog";

/** An event's name. The type of its payload exists for the compiler only. */
export type EcsEvent<Payload> = string & { readonly payloadType: Payload };

export function defineEvent<Payload extends object>(name: string): EcsEvent<Payload> {
  return name as EcsEvent<Payload>;
}

interface Subscription {
  readonly listener: (payload: never) => void;
  readonly owner: object | undefined;
  active: boolean;
}

/**
 * A scene's synchronous event bus. Listeners run in order of registration, with their owner as `this`. One added
 * during an emission is not called in it; one removed is no longer called.
 */
export class EcsEvents {
  /** A list is replaced, never changed, so that a running emission can go on with the old one. */
  private readonly subscriptions = new Map<string, readonly Subscription[]>();

  get listenerCount(): number {
    return [...this.subscriptions.values()].reduce((count, list) => count + list.length, 0);
  }

  on<P>(event: EcsEvent<P>, listener: (payload: P) => void, owner?: object): void {
    const list = this.subscriptions.get(event) ?? [];
    if (list.some((held) => held.listener === listener && held.owner === owner)) return;
    this.subscriptions.set(event, [...list, { listener, owner, active: true }]);
  }

  off<P>(event: EcsEvent<P>, listener: (payload: P) => void, owner?: object): void {
    this.remove(event, (held) => held.listener === listener && held.owner === owner);
  }

  clear(): void {
    for (const event of this.subscriptions.keys()) this.remove(event, () => true);
  }

  /** Hot. A failing listener is reported, and the next one runs. */
  emitSync<P>(event: EcsEvent<P>, payload: NoInfer<P>): void {
    const list = this.subscriptions.get(event);
    if (!list) return;
    for (let i = 0; i < list.length; i++) {
      const { listener, owner, active } = list[i]!;
      if (!active) continue;
      try {
        listener.call(owner, payload as never);
      } catch (error) {
        ecsLog.error(error);
      }
    }
  }

  private remove(event: string, matches: (held: Subscription) => boolean): void {
    const list = this.subscriptions.get(event) ?? [];
    for (const held of list) held.active &&= !matches(held);
    const kept = list.filter((held) => held.active);
    this.subscriptions.set(event, kept);
  }
}
