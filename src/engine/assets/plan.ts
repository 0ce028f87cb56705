/*
 * Turns the stored tree of a prefab into a plan, and a plan into live nodes. `planTree` lays out
 * all nodes and components before it plans a single field, because a reference may point at
 * something further down the tree. `instantiate` keeps the same order: it makes everything, then
 * assigns the fields. `Prefab` holds on to its plan and uses it for each copy, so creating a tree
 * must not change the plan.
 */
import type { Component } from "../Component";
import { GameNode } from "../GameNode";
import { type ComponentClass, componentNamed, storedFields } from "../registry";
import { report } from "../report";
import { type AssetRef, keyOf, type NamedAssets } from "./AssetRef";
import type { ComponentFile, NodeFile, Prefab } from "./Prefab";

/*
 * A prefab, compiled for fast instantiation: one flat list of nodes, parents first, with nested prefabs expanded
 * in place, classes looked up, and every reference turned into an index into the lists.
 */

export interface Plan {
  nodes: PlannedNode[];
  components: PlannedComponent[];
}

interface PlannedNode {
  /**
   * Position in `Plan.nodes`, and equally in the list of live nodes that `instantiate` builds in
   * the same order.
   */
  at: number;
  /**
   * Index of the parent, -1 for the root.
   */
  parent: number;
  file: NodeFile;
  components: PlannedComponent[];
}

interface PlannedComponent {
  at: number;
  type: ComponentClass;
  /**
   * The files that set fields of this component, innermost prefab first. Each keeps its own scope,
   * since the same id means different nodes in different files.
   */
  sources: { file: ComponentFile; scope: Scope }[];
  fields: PlannedField[];
}

interface PlannedField {
  name: string;
  /** The value itself where all copies may share it. */
  shared: unknown;
  /**
   * Null where `shared` holds the value; otherwise it runs once for each tree.
   */
  make: Maker | null;
}

type Maker = (nodes: GameNode[], components: Component[]) => unknown;

/** What ids and addresses mean in one file. */
interface Scope {
  /**
   * Filled during layout and read when fields are planned. Each nested prefab gets a new map, so
   * two copies of one prefab do not clash.
   */
  ids: Map<number, PlannedNode>;
  named: NamedAssets;
}

export function planTree(prefab: Prefab): Plan {
  const plan: Plan = { nodes: [], components: [] };
  layOut(plan, prefab.file, -1, { ids: new Map(), named: prefab.named });
  for (const component of plan.components) component.fields = planFields(component);
  return plan;
}

function layOut(plan: Plan, file: NodeFile, parent: number, scope: Scope): PlannedNode {
  const node = file.prefab === undefined ? begin(plan, file, parent) : layOutInner(plan, file, parent, scope);
  // For a nested prefab this is the id given by the outer file, and it leads to the root of the
  // nested tree.
  if (file.id !== undefined) scope.ids.set(file.id, node);
  for (const component of file.components ?? []) addComponent(plan, node, component, scope);
  for (const child of file.children ?? []) layOut(plan, child, node.at, scope);
  return node;
}

function begin(plan: Plan, file: NodeFile, parent: number): PlannedNode {
  const node = { at: plan.nodes.length, parent, file, components: [] };
  plan.nodes.push(node);
  return node;
}

export function innerPrefab(address: string, named: NamedAssets): Prefab | undefined {
  return named.get(keyOf({ address, kind: "prefab" })) as Prefab | undefined;
}

/** A prefab inside this one. A layer that is given here holds for all of it. */
function layOutInner(plan: Plan, file: NodeFile, parent: number, scope: Scope): PlannedNode {
  const inner = innerPrefab(file.prefab!, scope.named);
  // A missing prefab leaves a plain node that still gets the name, position, components and
  // children given here.
  if (!inner) return begin(plan, file, parent);
  const node = layOut(plan, inner.file, parent, { ids: new Map(), named: inner.named });
  // Merged into a new object, because the file of the inner prefab is shared by all its uses. A
  // name given here wins, while an `x` that is not given stays as the inner prefab has it.
  node.file = { ...node.file, ...file };
  const { layer } = file;
  if (layer !== undefined) {
    // The nested tree was appended last, so it reaches from its root to the end of the list.
    // Children that this file adds come later and keep their own layer.
    for (let at = node.at; at < plan.nodes.length; at++) plan.nodes[at]!.file = { ...plan.nodes[at]!.file, layer };
  }
  return node;
}

/** On a nested prefab, the fields of a component that it already has are overridden. */
function addComponent(plan: Plan, node: PlannedNode, file: ComponentFile, scope: Scope): void {
  const type = componentNamed(file.class);
  if (!type) {
    report(new Error(`${node.file.name}: there is no component "${file.class}"`));
    return;
  }
  // Only a component from another file is overridden. Two of the same class within one file stay
  // two components.
  const there = node.components.find((own) => own.type === type && own.sources[0]!.scope !== scope);
  if (there) {
    there.sources.push({ file, scope });
    return;
  }
  const component = { at: plan.components.length, type, sources: [{ file, scope }], fields: [] };
  plan.components.push(component);
  node.components.push(component);
}

/** In the order of registration, since some fields need others to be there. */
function planFields({ type, sources }: PlannedComponent): PlannedField[] {
  const fields = new Map<string, PlannedField>();
  // Claims the place of each field first; setting a key again later does not move it in the map.
  for (const name of storedFields(type)) fields.set(name, { name, shared: undefined, make: null });
  for (const { file, scope } of sources) {
    for (const [name, value] of Object.entries(file)) {
      if (name === "class") continue;
      const make = makerOf(value, scope);
      fields.set(name, { name, shared: make ? null : sharedValue(value, scope), make });
    }
  }
  // A field that no file gives is dropped, so the class keeps its default. A stored null is kept
  // and assigned.
  return [...fields.values()].filter((field) => field.make !== null || field.shared !== undefined);
}

/** Null for what all copies may share: plain values and assets. */
function makerOf(value: unknown, scope: Scope): Maker | null {
  if (typeof value !== "object" || value === null || "asset" in value) return null;
  if ("node" in value) {
    // The id must belong to a node of the same file.
    const at = scope.ids.get(value.node as number)!.at;
    return (nodes) => nodes[at];
  }
  if ("component" in value && "class" in value)
    return componentMaker(value as { component: number; class: string }, scope);
  const keys = Object.keys(value);
  const makers = Object.values(value).map((entry) => makerOf(entry, scope));
  const shared = Object.values(value).map((entry) => sharedValue(entry, scope));
  if (Array.isArray(value)) {
    // Even a list of plain values gets a maker, so that no two trees share one list. For `[{ node:
    // 1 }, 5]` the first entry is made anew and the 5 is taken from `shared`.
    return (nodes, components) => makers.map((make, i) => (make ? make(nodes, components) : shared[i]));
  }
  return (nodes, components) => {
    const copy: Record<string, unknown> = {};
    for (let i = 0; i < keys.length; i++) copy[keys[i]!] = makers[i]?.(nodes, components) ?? shared[i];
    return copy;
  };
}

function componentMaker(reference: { component: number; class: string }, scope: Scope): Maker {
  const type = componentNamed(reference.class);
  const owner = scope.ids.get(reference.component)!;
  // A reference that names a base class also accepts a subclass; the first match on the node
  // counts.
  const target = type && owner.components.find((own) => own.type === type || own.type.prototype instanceof type);
  // A missing class has already been reported for its component.
  return target ? (_, components) => components[target.at] : () => null;
}

function sharedValue(value: unknown, scope: Scope): unknown {
  if (typeof value !== "object" || value === null || !("asset" in value)) return value;
  const { asset: address, kind } = value as unknown as { asset: string; kind: AssetRef["kind"] };
  // Null and not undefined, since `planFields` would drop an undefined field and leave the default
  // in place.
  return scope.named.get(keyOf({ address, kind })) ?? null;
}

export function instantiate(plan: Plan): GameNode {
  const nodes: GameNode[] = [];
  const components: Component[] = [];
  for (const planned of plan.nodes) {
    const node = new GameNode(planned.file.name);
    place(node, planned.file);
    // Stored by index, not pushed: a component that an outer file adds to a nested root is
    // numbered after those of the nested children, yet its node comes before them.
    for (const { at, type } of planned.components) components[at] = node._make(type);
    nodes.push(node);
    nodes[planned.parent]?._adopt(node);
  }
  // Needs the finished lists, as makers look up nodes and components by index.
  for (const { at, fields } of plan.components) {
    const component = components[at] as unknown as Record<string, unknown>;
    for (const { name, shared, make } of fields) component[name] = make ? make(nodes, components) : shared;
  }
  return nodes[0]!;
}

/**
 * Sets only what the file gives; everything else stays as `GameNode` starts out.
 */
function place(node: GameNode, file: NodeFile): void {
  if (file.active === false) node.active = false;
  if (file.layer !== undefined) node.layer = file.layer;
  if (file.x !== undefined) node.x = file.x;
  if (file.y !== undefined) node.y = file.y;
  if (file.z !== undefined) node.z = file.z;
  if (file.scaleX !== undefined) node.scaleX = file.scaleX;
  if (file.scaleY !== undefined) node.scaleY = file.scaleY;
  if (file.scaleZ !== undefined) node.scaleZ = file.scaleZ;
  if (file.angle !== undefined) node.angle = file.angle;
}
