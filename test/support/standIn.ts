import { Context } from "#framework/Context";
import type { ServiceClass } from "#framework/ServiceContainer";

/** Registers `members` as the service, or port, of this class. Its constructor does not run. */
export function standIn<Members extends object>(type: ServiceClass<object>, members: Members): Members {
  const service = Object.create(type.prototype, Object.getOwnPropertyDescriptors(members));
  Context.getContainer().register(service);
  return service;
}
