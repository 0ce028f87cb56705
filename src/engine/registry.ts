import type { Component } from "./Component";

export type Class<T> = abstract new (...args: never[]) => T;
export interface ComponentClass<T extends Component = Component> {
  new (): T;
  /** A node has at most one of these; adding another gives the one that is there. */
  readonly _single?: boolean;
}

type StoredField<T> = (keyof T & string) | `_${keyof T & string}`;

const byName = new Map<string, ComponentClass>();
const own = new Map<unknown, { name: string; stored: readonly string[] }>();
const gathered = new Map<unknown, readonly string[]>();

/**
 * Makes a component class known to prefabs. `stored` names the fields that prefabs write and `clone` copies, those of
 * its base classes come along. A property with a setter of the game's own is stored under its underscore name.
 */
export function registerComponent<Type extends Class<Component>>(
  name: string,
  type: Type,
  stored: readonly StoredField<InstanceType<Type>>[] = [],
): void {
  // An abstract class only hands its stored fields down: no prefab names it.
  byName.set(name, type as unknown as ComponentClass);
  own.set(type, { name, stored });
  gathered.clear();
}

export function componentNamed(name: string): ComponentClass | null {
  return byName.get(name) ?? null;
}

/** The name under which the class, or its nearest registered base, is known. */
export function nameOfComponent(type: unknown): string | null {
  for (let at = type; typeof at === "function"; at = Object.getPrototypeOf(at)) {
    const entry = own.get(at);
    if (entry) return entry.name;
  }
  return null;
}

export function storedFields(type: unknown): readonly string[] {
  const known = gathered.get(type);
  if (known) return known;
  const fields = new Set<string>();
  for (let at = type; typeof at === "function"; at = Object.getPrototypeOf(at)) {
    for (const field of own.get(at)?.stored ?? []) fields.add(field);
  }
  const list = [...fields];
  gathered.set(type, list);
  return list;
}
