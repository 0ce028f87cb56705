import type { Component } from "../Component";
import { attempt, report } from "../report";
import { isValid } from "../valid";

/** A method that a prefab connects with a control. It gets what happened, then `data`. */
export interface Handler {
  component: Component;
  method: string;
  data?: unknown;
}

/** One that throws does not keep the next from running. */
export function callHandlers(handlers: readonly Handler[], subject: unknown): void {
  for (const { component, method, data } of [...handlers]) {
    if (!isValid(component)) continue;
    const fn = (component as unknown as Record<string, (() => void) | undefined>)[method];
    if (fn) attempt(fn, component, subject, data);
    else report(new Error(`${component.constructor.name} has no method "${method}"`));
  }
}
