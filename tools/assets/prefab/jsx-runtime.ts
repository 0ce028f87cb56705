/*
 * Turns JSX into plain pieces while a prefab's module is evaluated. Nodes and components become
 * records, and function elements are called at once, so the compiler sees only what they return.
 * Nested lists, fragments and empty values disappear when the enclosing node, or the compiler at
 * the root, flattens its children.
 */
import { Component, type ComponentClass } from "#engine";
import { componentNamed, nameOfComponent } from "#engine/registry";
import type { Attributes } from "./attributes";
import type { Children, NodeAttributes, NodePiece, Piece } from "./pieces";

type Piecemaker = (attributes: never) => Children;

/** Called by the compiler for every element of a prefab. README.md shows how one is written. */
export function jsx(
  element: "node" | "prefab" | ComponentClass | Piecemaker,
  attributes: Record<string, unknown>,
): Children {
  if (element === "node" || element === "prefab") {
    const { children, ...rest } = attributes;
    return { element, attributes: rest as NodePiece["attributes"], children: flatten(children as Children) };
  }
  if (isComponentClass(element)) {
    const { children, ...rest } = attributes;
    // The children of a component are its text: `{3} 个` arrives as two parts and is joined to "3
    // 个". It replaces a `text` attribute.
    if (children !== undefined) rest.text = [children].flat().join("");
    return { element, attributes: rest };
  }
  return (element as Piecemaker)(attributes as never);
}

/**
 * One function serves all three entry points, since it accepts a single child as well as a list
 * under `children`.
 */
export { jsx as jsxDEV, jsx as jsxs };

export function Fragment({ children }: { children?: Children }): Children {
  return children;
}

export function flatten(children: Children): Piece[] {
  // Lets a prefab write `condition && <node />`, because false, null and undefined yield no piece.
  if (!children) return [];
  return isList(children) ? children.flatMap(flatten) : [children];
}

const isList = (children: Children): children is readonly Children[] => Array.isArray(children);

function isComponentClass(element: ComponentClass | Piecemaker): element is ComponentClass {
  // Arrow functions have no prototype and plain functions none derived from `Component`, so both
  // are treated as functions to call.
  if (!(element.prototype instanceof Component)) return false;
  const name = nameOfComponent(element);
  // The name must lead back to this very class, otherwise the stored name could stand for another
  // one.
  if (name && componentNamed(name) === element) return true;
  throw new Error(`${element.name} is not registered: its file needs registerComponent("${element.name}", ...)`);
}

export declare namespace JSX {
  type Element = Children;
  type ElementType = "node" | "prefab" | (new () => Component) | Piecemaker;
  // Empty on purpose: the attributes of a class are then worked out from its instance.
  // biome-ignore lint/suspicious/noEmptyInterface: see above
  interface ElementAttributesProperty {}
  interface ElementChildrenAttribute {
    children: unknown;
  }
  // For a class the allowed attributes derive from its instance type; functions keep their own
  // parameter type.
  type LibraryManagedAttributes<Class, Props> = Class extends new () => infer Instance
    ? Attributes<Instance & Component>
    : Props;
  interface IntrinsicElements {
    node: NodeAttributes;
    /** Another prefab, "bundle:path", with this name, place and scale. */
    prefab: NodeAttributes & { of: string };
  }
}
