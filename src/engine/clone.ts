import { Component } from "./Component";
import type { GameNode } from "./GameNode";
import { Box } from "./layout/Box";
import { type ComponentClass, storedFields } from "./registry";

type Twins = Map<object, object>;

/** A deep copy of nodes, components and their stored fields. Listeners, timers and tweens stay with the original. */
export function copySubtree(original: GameNode): GameNode {
  const twins: Twins = new Map();
  const copy = copyNode(original, twins);
  const components = [...twins].filter(([from]) => from instanceof Component) as [Component, Component][];
  for (const [from, to] of components) copyFields(from, to, twins);
  // Pictures and texts have given their boxes a size of their own meanwhile.
  for (const [from, to] of components) if (from instanceof Box) copyFields(from, to, twins);
  return copy;
}

function copyNode(from: GameNode, twins: Twins): GameNode {
  // `GameNode` imports this module.
  const to = new (from.constructor as typeof GameNode)(from.name);
  twins.set(from, to);
  to.active = from.active;
  to.layer = from.layer;
  to.x = from.x;
  to.y = from.y;
  to.z = from.z;
  to.scaleX = from.scaleX;
  to.scaleY = from.scaleY;
  to.scaleZ = from.scaleZ;
  to.angle = from.angle;
  for (const component of from._components) {
    twins.set(component, to._make(component.constructor as ComponentClass));
  }
  for (const child of from.children) to.add(copyNode(child, twins));
  return to;
}

function copyFields(from: Component, to: Component, twins: Twins): void {
  to.enabled = from.enabled;
  const source = from as unknown as Record<string, unknown>;
  const target = to as unknown as Record<string, unknown>;
  for (const field of storedFields(from.constructor)) target[field] = copyValue(source[field], twins);
}

/** Lists and plain records are copied, assets are shared, nodes and components of the subtree are replaced. */
function copyValue(value: unknown, twins: Twins): unknown {
  if (typeof value !== "object" || value === null) return value;
  const twin = twins.get(value);
  if (twin) return twin;
  if (Array.isArray(value)) return value.map((entry) => copyValue(entry, twins));
  if (Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, copyValue(entry, twins)]));
}
