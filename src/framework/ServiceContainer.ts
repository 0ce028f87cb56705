/** A class as a key of look-ups: abstract ones too, so that a lower layer can ask for what a higher one extends. */
export type ServiceClass<T> = abstract new (...args: never[]) => T;

/** Holds the registered services in order of registration, at most one of each exact class. */
export class ServiceContainer {
  private readonly _services = new Set<object>();
  /** The answers of `resolve` since the last change: some are asked for in every frame. */
  private readonly _resolved = new Map<ServiceClass<unknown>, unknown>();

  /** Puts `service` last and drops the one of exactly the same class. Nothing is called on the dropped one. */
  register(service: object): void {
    for (const held of this._services) {
      if (held.constructor !== service.constructor) continue;
      this._services.delete(held);
      break;
    }
    this._services.add(service);
    this._resolved.clear();
  }

  /** The first registered instance of `type` or of a class derived from it. */
  resolve<T>(type: ServiceClass<T>): T | null {
    let found = this._resolved.get(type);
    if (found === undefined) {
      found = this.find(type);
      this._resolved.set(type, found);
    }
    return found as T | null;
  }

  unregister(service: object): void {
    this._services.delete(service);
    this._resolved.clear();
  }

  dispose(): void {
    this._services.clear();
    this._resolved.clear();
  }

  private find<T>(type: ServiceClass<T>): T | null {
    for (const service of this._services) {
      if (service instanceof type) return service;
    }
    return null;
  }
}
