import type { Component, ComponentClass, GameNode, Kind } from "#engine";

/** The result of a JSX expression: nodes and components in source order. */
export type Piece = NodePiece | ComponentPiece;

export interface NodePiece {
  element: "node" | "prefab";
  attributes: NodeAttributes & { of?: string };
  children: Piece[];
}

export interface ComponentPiece {
  element: ComponentClass;
  attributes: Record<string, unknown>;
}

export type Children = Piece | null | undefined | false | readonly Children[];

export interface NodeAttributes {
  /** Without one, the node is called as the field that it fills; the root always as its file. */
  name?: string;
  active?: boolean;
  /** Holds for everything below, too. */
  layer?: number;
  x?: number;
  y?: number;
  z?: number;
  /** Both scales at once. */
  scale?: number;
  scaleX?: number;
  scaleY?: number;
  angle?: number;
  /** Any of the next four gives the node a `Box`. */
  width?: number;
  height?: number;
  anchorX?: number;
  anchorY?: number;
  /** Distances from the parent's edges: any of them gives the node a `Widget`. Two opposite ones stretch it. */
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
  /** Covers the parent: the distances that are not given are 0. */
  fill?: boolean;
  /** Gives the node an `Opacity`, 0 to 255. */
  opacity?: number;
  /** The field, or fields, of a component that this node fills. */
  bind?: Bind<GameNode>;
  children?: Children;
}

/** A field of a component in the same prefab. `Value` is only for the compiler: it says what the field takes. */
export interface Field<Value> {
  readonly owner: ComponentClass;
  readonly field: string;
  /** Index in a field that holds a list. */
  readonly index?: number;
  readonly takes?: (value: Value) => void;
}

export type Bind<Value> = Field<Value> | readonly Field<Value>[];

/** A method of a component in the same prefab, to be called by a control. */
export interface Method {
  readonly owner: ComponentClass;
  readonly method: string;
  readonly data?: string;
}

/** Fields and methods of `Type` as things that other elements can fill and call. */
export type FieldsOf<Type> = {
  readonly [Key in keyof Type]-?: Type[Key] extends (...args: never[]) => unknown
    ? Method & Field<Type[Key]>
    : NonNullable<Type[Key]> extends readonly (infer Entry)[]
      ? readonly Field<Entry>[]
      : Field<Type[Key]>;
};

/**
 * Names the fields of a component class, so that other elements of the tree can fill them: `bind={view.title}`, and its
 * methods, so that controls can call them: `handlers={view.onClickClose}`. The component meant is the nearest one of that
 * class: on the same node, above it, else the only one in the prefab.
 */
export function fields<Type extends Component>(type: new () => Type): FieldsOf<Type> {
  return new Proxy({} as FieldsOf<Type>, { get: (_, key) => fieldToken(type, String(key)) });
}

function fieldToken(owner: ComponentClass, name: string) {
  const token = { owner, field: name, method: name };
  return new Proxy(token, {
    get: (target, key) =>
      typeof key === "string" && /^\d+$/.test(key)
        ? { owner, field: name, index: Number(key) }
        : Reflect.get(target, key),
  });
}

/** The same method with a text as its `data` argument. */
export function call(method: Method, data: string): Method {
  return { owner: method.owner, method: method.method, data };
}

/** An address, "bundle:path"; without a bundle it is relative to the folder of the prefab itself. */
export interface AssetReference<K extends Kind = Kind> {
  readonly asset: string;
  readonly kind: K;
}

export function asset<K extends Kind>(address: string, kind: K): AssetReference<K> {
  return { asset: address, kind };
}

export const picture = (address: string) => asset(address, "spriteFrame");
