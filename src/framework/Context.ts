import { type ServiceClass, ServiceContainer } from "./ServiceContainer";

/** The service locator. Look a service up at each use: start-up may have replaced it since. */
export class Context {
  private static readonly container = new ServiceContainer();

  /** The registered service of this class. Its absence is a wiring fault, so this throws. */
  static requireService<T>(type: ServiceClass<T>): T {
    const service = Context.container.resolve(type);
    if (!service) throw new Error(`[Context] ${type.name} is not registered`);
    return service;
  }

  /** Null when there is none. Only for ports, and for callers that have a defined behaviour without the service. */
  static getService<T>(type: ServiceClass<T>): T | null {
    return Context.container.resolve(type);
  }

  static getContainer(): ServiceContainer {
    return Context.container;
  }
}
