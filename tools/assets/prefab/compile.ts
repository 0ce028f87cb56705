/*
 * Compiles the pieces made by the JSX runtime into the JSON tree of one prefab, in three steps
 * whose order matters. `build` creates every node and component but only records bindings and
 * methods, since their targets may come later in the tree. `link` then resolves these records,
 * writes the references and gives ids to the nodes they point to. `checkFilled` runs last, because
 * before linking every bound field would still look empty.
 */
import type { ComponentClass } from "#engine";
import type { ComponentFile, NodeFile } from "#engine/assets/Prefab";
import { componentNamed, nameOfComponent, storedFields } from "#engine/registry";
import { flatten } from "./jsx-runtime";
import type { Children, ComponentPiece, Field, Method, NodePiece } from "./pieces";

/**
 * Pairs a node's JSON with what is needed to search for components. The JSON is changed in place,
 * so what `link` writes shows up in the tree that is already put together.
 */
interface Built {
  json: NodeFile;
  parent: Built | null;
  /** The classes of `json.components`, index by index. */
  types: (ComponentClass | null)[];
}

const OWN_FIELDS = ["active", "layer", "x", "y", "z", "scaleX", "scaleY", "angle"] as const;
const BOX_FIELDS = ["width", "height", "anchorX", "anchorY"] as const;
const EDGES = ["left", "right", "top", "bottom"] as const;

/**
 * Turns the default export of a prefab's module into the tree that ships.
 * @param address "bundle:path" of the prefab: its last word names the root, its folder is where relative addresses start
 */
export function compilePrefab(source: Children | (() => Children), address: string): NodeFile {
  // Flattening drops null and false and opens nested lists, so a list with a single node in it is
  // accepted too.
  const pieces = flatten(typeof source === "function" ? source() : source);
  const [root] = pieces;
  if (pieces.length !== 1 || !isNode(root)) throw new Error("the default export must be one <node>");

  const compiler = new Compiler(address);
  const tree = compiler.build(root, null, undefined);
  compiler.link();
  compiler.checkFilled();
  // Replaces whatever name the root was given: "ui:Bag/BagView" gives "BagView", and "ui:a", which
  // has no slash, loses its bundle and gives "a".
  tree.json.name = address.slice(address.lastIndexOf("/") + 1).replace(/^.*:/, "");
  return tree.json;
}

class Compiler {
  /**
   * With `component` null the node itself goes into the field, otherwise the component of that
   * class on the node.
   */
  private readonly links: { node: Built; component: ComponentClass | null; field: Field<never> }[] = [];
  /**
   * `put` writes the finished handler to the index that was kept for it in its list.
   */
  private readonly methods: { from: Built; method: Method; put: (handler: object) => void }[] = [];
  private readonly all: Built[] = [];
  private lastId = 0;

  constructor(private readonly address: string) {}

  build(piece: NodePiece, parent: Built | null, inheritedLayer: number | undefined): Built {
    const { attributes, children } = piece;
    const layer = attributes.layer ?? inheritedLayer;
    const json: NodeFile = { name: attributes.name ?? nameFromBinding(piece) ?? "node" };
    if (piece.element === "prefab") json.prefab = this.absolute(attributes.of!);
    const scale = attributes.scale;
    // Later entries win: `scale={0.5} scaleX={2}` gives scaleX 2 and scaleY 0.5. `layer` comes
    // last so that the inherited value holds when the node has none of its own.
    const own = { scaleX: scale, scaleY: scale, ...attributes, layer };
    Object.assign(json, pick(own, OWN_FIELDS));

    const built: Built = { json, parent, types: [] };
    this.all.push(built);
    this.note(built, null, attributes.bind);
    // Implied components come before the written ones, and child nodes are built after both,
    // wherever they stand in the source.
    this.addImplied(built, piece);
    for (const child of children) if (!isNode(child)) this.addComponent(built, child);
    const nodes = children.filter(isNode).map((child) => this.build(child, built, layer).json);
    if (nodes.length > 0) json.children = nodes;
    return built;
  }

  /** Box, Widget and Opacity follow from the node's own attributes. */
  private addImplied(built: Built, { attributes }: NodePiece): void {
    const box = pick(attributes, BOX_FIELDS);
    if (box) this.addNamed(built, "Box", box);
    const given = pick(attributes, EDGES);
    // Given distances override the zeros of `fill`: `fill left={10}` yields left 10 and 0 for the
    // other three.
    const edges = attributes.fill ? { left: 0, right: 0, top: 0, bottom: 0, ...given } : given;
    if (edges) {
      // Each edge also needs its switch: `left` adds `alignLeft: true`.
      const aligned = Object.keys(edges).map((edge) => [`align${edge[0].toUpperCase()}${edge.slice(1)}`, true]);
      this.addNamed(built, "Widget", { ...Object.fromEntries(aligned), ...edges });
    }
    if (attributes.opacity !== undefined) this.addNamed(built, "Opacity", { opacity: attributes.opacity });
  }

  private addNamed(built: Built, name: string, values: object): void {
    built.json.components ??= [];
    built.json.components.push({ class: name, ...values });
    // Must grow together with `json.components`, since `componentOn` uses an index in one list to
    // read the other.
    built.types.push(componentNamed(name));
  }

  private addComponent(built: Built, { element, attributes }: ComponentPiece): void {
    const { bind, ...values } = attributes;
    const component: ComponentFile = { class: nameOfComponent(element)! };
    for (const [field, value] of Object.entries(values)) {
      // An undefined attribute counts as not given. Writing its key would make a later binding of
      // that field fail as filled twice.
      if (value === undefined) continue;
      const key = storedAs(element, field);
      component[key] = this.plain(value, built, `${component.class}.${field}`);
    }
    built.json.components ??= [];
    built.json.components.push(component);
    built.types.push(element);
    this.note(built, element, bind as Field<never>);
  }

  private note(
    node: Built,
    component: ComponentClass | null,
    bind: Field<never> | readonly Field<never>[] | undefined,
  ) {
    // One field, a list of fields and no binding at all become the same flat list here.
    for (const field of [bind ?? []].flat()) this.links.push({ node, component, field });
  }

  /** Values of fields in the form of the file. Methods wait until all nodes are there. */
  private plain(value: unknown, from: Built, where: string): unknown {
    if (typeof value === "function") throw new Error(`${where}: a function cannot be stored`);
    if (typeof value !== "object" || value === null) return value;
    // A single method is stored as a list of one, so `handlers={view.onClose}` equals
    // `handlers={[view.onClose]}`.
    if (isMethod(value)) return this.plain([value], from, where);
    if (Array.isArray(value)) {
      const list: unknown[] = [];
      value.forEach((entry, at) => {
        // The index is fixed now and filled by `link`, which keeps handlers in source order among
        // plain entries.
        if (isMethod(entry)) this.methods.push({ from, method: entry, put: (handler) => (list[at] = handler) });
        else list[at] = this.plain(entry, from, where);
      });
      return list;
    }
    if ("asset" in value) return { ...value, asset: this.absolute(value.asset as string) };
    // Instances of classes would lose their type in the file, so only object literals pass.
    if (Object.getPrototypeOf(value) !== Object.prototype) throw new Error(`${where}: only plain values can be stored`);
    return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, this.plain(entry, from, where)]));
  }

  private absolute(address: string): string {
    if (address.includes(":")) return address;
    // Cuts the prefab's own address after its last slash or colon: in "ui:Bag/BagView",
    // "texture/a" becomes "ui:Bag/texture/a".
    return `${this.address.replace(/[^/:]*$/, "")}${address}`;
  }

  link(): void {
    for (const { node, component, field } of this.links) {
      // The search starts at the node that carries the binding, so the same token can mean
      // different components in different branches.
      const { owner } = this.find(node, field.owner, field.field);
      const key = storedAs(field.owner, field.field);
      const reference = component
        ? { component: this.idOf(node), class: nameOfComponent(component) }
        : { node: this.idOf(node) };
      if (field.index === undefined) {
        // A value written as an attribute counts as filled as well, not just an earlier binding.
        if (key in owner) throw new Error(`${owner.class}.${field.field} is filled twice`);
        owner[key] = reference;
      } else {
        owner[key] ??= [];
        // Entries may arrive in any order; an index that nothing fills stays a hole for
        // `checkFilled` to find.
        (owner[key] as unknown[])[field.index] = reference;
      }
    }
    for (const { from, method, put } of this.methods) {
      const { owner, place } = this.find(from, method.owner, method.method);
      const data = method.data === undefined ? {} : { data: method.data };
      // The class name comes from the component that was found, which may be a subclass of the one
      // the method was taken from.
      put({ component: { component: this.idOf(place), class: owner.class }, method: method.method, ...data });
    }
  }

  /** A stored field without a default, such as `title!: Label`, must be filled, and a list must have no gap. */
  checkFilled(): void {
    const unfilled = this.all.flatMap(({ json, types }) =>
      // Components on an inner prefab only change fields of those that it has.
      json.prefab ? [] : types.flatMap((type, at) => (type ? unfilledFields(type, json.components![at]) : [])),
    );
    // The set names a field once even if several components of the class lack it.
    if (unfilled.length > 0) throw new Error(`nothing is bound to ${[...new Set(unfilled)].join(", ")}`);
  }

  private idOf(built: Built): number {
    // The first reference to a node gives it the next number, starting at 1, and later ones reuse
    // it. A node that nothing refers to has no id.
    built.json.id ??= ++this.lastId;
    return built.json.id;
  }

  /** The nearest component of a class: on the node itself, above it, else the only one in the prefab. */
  private find(from: Built, type: ComponentClass, member: string): { owner: ComponentFile; place: Built } {
    for (let place: Built | null = from; place; place = place.parent) {
      const owner = componentOn(place, type);
      if (owner) return { owner, place };
    }
    // Reached only when neither the node nor its ancestors have the class. More than one candidate
    // is an error, not a guess.
    const places = this.all.filter((place) => componentOn(place, type));
    if (places.length === 1) return { owner: componentOn(places[0], type)!, place: places[0] };
    const many = places.length > 1 ? "several" : "no";
    throw new Error(`${from.json.name}: ${many} ${type.name} to take ${type.name}.${member}`);
  }
}

function unfilledFields(type: ComponentClass, component: ComponentFile): string[] {
  // Creates an instance just to read its initial values, so constructors of prefab components run
  // during the build and get no arguments.
  const defaults = new Map(Object.entries(new type()));
  return storedFields(type).flatMap((field) => {
    const value = component[field];
    const name = `${component.class}.${field}`;
    // `keys()` also visits holes while `in` is false for them: a list with only index 1 set
    // reports index 0.
    if (Array.isArray(value)) return [...value.keys()].filter((at) => !(at in value)).map((at) => `${name}[${at}]`);
    // Only a field that exists on the new instance and holds undefined is required; null or any
    // other initial value makes it optional.
    return value === undefined && defaults.has(field) && defaults.get(field) === undefined ? [name] : [];
  });
}

function componentOn(built: Built, type: ComponentClass): ComponentFile | null {
  // A subclass satisfies a search for its base class. Without a match the index is -1, which reads
  // as undefined and returns null.
  const at = built.types.findIndex((own) => own === type || own?.prototype instanceof type);
  return built.json.components?.[at] ?? null;
}

/** A property with a setter of its own is stored under its underscore name. */
function storedAs(type: ComponentClass, field: string): string {
  const stored = storedFields(type);
  // `enabled` is accepted for every class, registered or not.
  if (stored.includes(field) || field === "enabled") return field;
  if (stored.includes(`_${field}`)) return `_${field}`;
  throw new Error(`${type.name}.${field} is not among the stored fields of registerComponent`);
}

function nameFromBinding({ attributes, children }: NodePiece): string | undefined {
  // The node's own binding comes first, then those of the components directly on it. Child nodes
  // lend no name.
  const bindings = [attributes.bind, ...children.map((child) => (isNode(child) ? undefined : child.attributes.bind))];
  return (bindings.flat() as (Field<never> | undefined)[]).find((field) => field)?.field;
}

function pick<Key extends string>(values: { [K in Key]?: unknown }, keys: readonly Key[]): object | null {
  // Only undefined counts as missing, so `left={0}` and `active={false}` are kept. The result is
  // null when nothing is given, which tells callers to add no component.
  const given = keys.filter((key) => values[key] !== undefined);
  return given.length > 0 ? Object.fromEntries(given.map((key) => [key, values[key]!])) : null;
}

const isNode = (piece: NodePiece | ComponentPiece | undefined): piece is NodePiece =>
  typeof piece?.element === "string";

/**
 * The tokens of `fields` carry both `field` and `method`, so `view.onClose` passes without going
 * through `call`.
 */
const isMethod = (value: unknown): value is Method => typeof value === "object" && value !== null && "method" in value;
