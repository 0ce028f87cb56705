import type { EcsEvent } from "./EcsEvents";
import type { EcsScene } from "./EcsScene";
import type { Entity } from "./Entity";
import type { Class } from "./records";

/** One step of a scene's update, over the entities that have every record class of `needs`. */
export abstract class EcsSystem {
  /** Set by the scene before `onInitialize`. It stays after the scene's end, for continuations that arrive late. */
  scene: EcsScene | null = null;

  constructor(readonly needs: readonly Class<object>[] = []) {}

  /** Called when the system is added: the place to start listening. */
  onInitialize(): void {}

  /**
   * Called once per update with the matching entities in order of creation; with an empty list when the system needs
   * nothing. The list is reused: do not keep it. An entity destroyed during the pass stays in it, without records.
   */
  process(_entities: readonly Entity[]): void {}

  onDestroy(): void {}

  /** Listens until the scene ends. The listener is called with the system as `this`. */
  protected listen<P>(event: EcsEvent<P>, listener: (payload: P) => void): void {
    this.scene?.events.on(event, listener, this);
  }
}

const systemNames = new Map<object, string>();

/** Gives a system class a name that survives minification. */
export function registerSystem(name: string, type: Class<EcsSystem>): void {
  systemNames.set(type, name);
}

export function systemNameOf(system: EcsSystem): string {
  return systemNames.get(system.constructor) ?? system.constructor.name;
}
