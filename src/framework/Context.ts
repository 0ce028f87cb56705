import { type ServiceClass, ServiceContainer } from "./ServiceContainer";

/** The way to every service. Look a service up at each use: start-up may have replaced it since. */
export class Context {
  private static readonly container = new ServiceContainer();

  /** The registered service of this class, or null before start-up has registered one. */
  static getService<T>(type: ServiceClass<T>): T | null {
    return Context.container.resolve(type);
  }

  static getContainer(): ServiceContainer {
    return Context.container;
  }
}
