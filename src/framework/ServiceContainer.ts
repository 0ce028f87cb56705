/** A class as a key of look-ups: abstract ones too, so that a lower layer can ask for what a higher one extends. */
export type ServiceClass<T> = abstract new (...args: never[]) => T;

/** Holds the registered services in order of registration, at most one of each exact class. */
export class ServiceContainer {
  private readonly _services = new Set<object>();

  /** Puts `service` last and drops the one of exactly the same class. Nothing is called on the dropped one. */
  register(service: object): void {
    for (const held of this._services) {
      if (held.constructor !== service.constructor) continue;
      this._services.delete(held);
      break;
    }
    this._services.add(service);
  }

  /** The first registered instance of `type` or of a class derived from it. */
  resolve<T>(type: ServiceClass<T>): T | null {
    for (const service of this._services) {
      if (service instanceof type) return service;
    }
    return null;
  }

  unregister(service: object): void {
    this._services.delete(service);
  }

  dispose(): void {
    this._services.clear();
  }
}
