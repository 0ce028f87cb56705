import type { Component } from "./Component";

/**
 * Turns fields that a component class only declares into properties that call `onChange` after another value was
 * written. Members written thousands of times a frame are spelled out in their class instead.
 */
export function watch<T extends Component>(
  type: { prototype: T },
  defaults: Partial<T>,
  onChange: (component: T) => void,
): void {
  const prototype = type.prototype as unknown as Record<string, unknown>;
  for (const [name, initial] of Object.entries(defaults)) {
    const key = `_${name}`;
    prototype[key] = initial;
    Object.defineProperty(prototype, name, {
      configurable: true,
      get(this: Record<string, unknown>) {
        return this[key];
      },
      set(this: Record<string, unknown>, value: unknown) {
        if (value === this[key] || this["_destroyed"]) return;
        this[key] = value;
        onChange(this as unknown as T);
      },
    });
  }
}
