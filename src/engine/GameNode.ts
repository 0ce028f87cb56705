import type { Component } from "./Component";
import { copySubtree } from "./clone";
import { Dirty, markDirty } from "./dirty";
import { conceal, load, queueDestroy, reveal, turnOn } from "./lifecycle";
import type { Class, ComponentClass } from "./registry";
import { type TouchListener, TouchListeners, type TouchType } from "./touch/TouchListeners";

export interface Point {
  x: number;
  y: number;
}

/** Render layers. A camera draws the nodes of its layers only. */
export const Layer = { UI: 1, Battle: 2 } as const;

const RADIANS = Math.PI / 180;

/**
 * A node of the scene graph: a transform, children and components. Fields with a leading underscore are the engine's.
 * A destroyed node keeps its last values; writing to it does nothing.
 */
export class GameNode {
  name: string;
  readonly children: readonly GameNode[] = [];

  _destroyed = false;
  _shown = false;
  /** True for the root of the running scene, below which nodes are shown. */
  _isRoot = false;
  /** `Dirty` flags set since the last drawing. */
  _dirty = 0;
  readonly _components: Component[] = [];
  _touches: TouchListeners | null = null;
  /** What the renderer keeps for this node. */
  _renderItem: object | null = null;
  _cos = 1;
  _sin = 0;

  /** Kept after destruction, so that the world position can still be read. */
  private _parent: GameNode | null = null;
  private _active = true;
  private _layer: number = Layer.UI;
  private _x = 0;
  private _y = 0;
  private _z = 0;
  private _scaleX = 1;
  private _scaleY = 1;
  private _scaleZ = 1;
  private _angle = 0;

  constructor(name = "") {
    this.name = name;
  }

  // Visibility

  /** The node's own flag. */
  get active(): boolean {
    return this._active;
  }

  set active(value: boolean) {
    if (value === this._active || this._destroyed) return;
    this._active = value;
    markDirty(this, Dirty.Tree);
    if (!value) conceal(this);
    else if (this._isRoot || this._parent?._shown) reveal(this);
  }

  /** Active here and in all ancestors up to the root of the scene. */
  get shown(): boolean {
    return this._shown && !this._destroyed;
  }

  get layer(): number {
    return this._layer;
  }

  set layer(value: number) {
    if (value === this._layer || this._destroyed) return;
    this._layer = value;
    markDirty(this, Dirty.Tree);
  }

  // Transform: each property returns exactly the number written

  get x(): number {
    return this._x;
  }

  set x(value: number) {
    if (value === this._x || this._destroyed) return;
    this._x = value;
    markDirty(this, Dirty.Transform);
  }

  /** Hot. Takes a record, since two fractions would be boxed for the call. */
  setPosition({ x, y }: Readonly<Point>): void {
    if ((x === this._x && y === this._y) || this._destroyed) return;
    this._x = x;
    this._y = y;
    markDirty(this, Dirty.Transform);
  }

  get y(): number {
    return this._y;
  }

  set y(value: number) {
    if (value === this._y || this._destroyed) return;
    this._y = value;
    markDirty(this, Dirty.Transform);
  }

  /** Accumulates down the tree and does not affect drawing. */
  get z(): number {
    return this._z;
  }

  set z(value: number) {
    if (!this._destroyed) this._z = value;
  }

  get scaleX(): number {
    return this._scaleX;
  }

  set scaleX(value: number) {
    if (value === this._scaleX || this._destroyed) return;
    this._scaleX = value;
    markDirty(this, Dirty.Transform);
  }

  get scaleY(): number {
    return this._scaleY;
  }

  set scaleY(value: number) {
    if (value === this._scaleY || this._destroyed) return;
    this._scaleY = value;
    markDirty(this, Dirty.Transform);
  }

  get scaleZ(): number {
    return this._scaleZ;
  }

  set scaleZ(value: number) {
    if (!this._destroyed) this._scaleZ = value;
  }

  /** Degrees, counter-clockwise. */
  get angle(): number {
    return this._angle;
  }

  set angle(value: number) {
    if (value === this._angle || this._destroyed) return;
    this._angle = value;
    this._cos = value === 0 ? 1 : Math.cos(value * RADIANS);
    this._sin = value === 0 ? 0 : Math.sin(value * RADIANS);
    markDirty(this, Dirty.Transform);
  }

  get worldX(): number {
    this.toWorld(0, 0, scratch);
    return scratch.x;
  }

  get worldY(): number {
    this.toWorld(0, 0, scratch);
    return scratch.y;
  }

  get worldZ(): number {
    let sum = 0;
    for (let node: GameNode | null = this; node !== null; node = node._parent) sum += node._z;
    return sum;
  }

  get worldScaleX(): number {
    let product = 1;
    for (let node: GameNode | null = this; node !== null; node = node._parent) product *= node._scaleX;
    return product;
  }

  get worldScaleY(): number {
    let product = 1;
    for (let node: GameNode | null = this; node !== null; node = node._parent) product *= node._scaleY;
    return product;
  }

  moveToWorld(x: number, y: number): void {
    if (this._parent === null) {
      this.x = x;
      this.y = y;
      return;
    }
    this._parent.toLocal(x, y, scratch);
    this.x = scratch.x;
    this.y = scratch.y;
  }

  toWorld(x: number, y: number, out: Point): Point {
    let atX = x;
    let atY = y;
    for (let node: GameNode | null = this; node !== null; node = node._parent) {
      const dx = atX * node._scaleX;
      const dy = atY * node._scaleY;
      atX = node._x + dx * node._cos - dy * node._sin;
      atY = node._y + dx * node._sin + dy * node._cos;
    }
    out.x = atX;
    out.y = atY;
    return out;
  }

  /** A scale of 0 has no inverse: every point then maps to 0 on that axis. */
  toLocal(worldX: number, worldY: number, out: Point): Point {
    if (this._parent === null) {
      out.x = worldX;
      out.y = worldY;
    } else this._parent.toLocal(worldX, worldY, out);
    const dx = out.x - this._x;
    const dy = out.y - this._y;
    out.x = this._scaleX === 0 ? 0 : (dx * this._cos + dy * this._sin) / this._scaleX;
    out.y = this._scaleY === 0 ? 0 : (dy * this._cos - dx * this._sin) / this._scaleY;
    return out;
  }

  // Tree

  get parent(): GameNode | null {
    const parent = this._parent;
    return this._destroyed && parent?._destroyed === false ? null : parent;
  }

  /** Index among the siblings. Writing it takes the node out and inserts it there, clamped. */
  get siblingIndex(): number {
    return this.parent?.children.indexOf(this) ?? 0;
  }

  set siblingIndex(value: number) {
    if (this._parent === null || this._destroyed) return;
    const siblings = this._parent.children as GameNode[];
    const from = siblings.indexOf(this);
    const to = Math.max(0, Math.min(siblings.length - 1, Math.trunc(value)));
    if (from === to) return;
    siblings.splice(from, 1);
    siblings.splice(to, 0, this);
    markDirty(this._parent, Dirty.Tree);
  }

  /** Takes the child out of its old parent and puts it last, in front of its siblings. */
  add(child: GameNode): void {
    if (this._destroyed || child._destroyed) return;
    for (let node: GameNode | null = this; node !== null; node = node._parent) {
      if (node === child) throw new Error(`"${child.name}" cannot be added below itself`);
    }
    child._leave();
    this._adopt(child);
    markDirty(this, Dirty.Tree);
    if (this._shown) reveal(child);
    else conceal(child);
  }

  /** Takes the node out of the tree and keeps it alive. */
  detach(): void {
    if (this._parent === null || this._destroyed) return;
    this._leave();
    conceal(this);
  }

  /**
   * At once, the node and all below it are invalid and out of the tree. Their last hooks run at the end of the frame.
   */
  destroy(): void {
    if (this._destroyed) return;
    const parent = this._parent;
    this._leave();
    this._parent = parent;
    const components: Component[] = [];
    markDestroyed(this, components);
    queueDestroy(components);
  }

  destroyChildren(): void {
    for (const child of [...this.children]) child.destroy();
  }

  /** A deep, detached copy with every stored field. References inside the subtree point into the copy. */
  clone(): GameNode {
    return copySubtree(this);
  }

  child(name: string): GameNode | null {
    const children = this.children;
    for (let i = 0; i < children.length; i++) if (children[i]!.name === name) return children[i]!;
    return null;
  }

  /** The node at a path such as "bg/bar"; "" is the node itself. */
  findByPath(path: string): GameNode | null {
    if (path === "") return this;
    let node: GameNode | null = this;
    for (const name of path.split("/")) {
      node = node.child(name);
      if (node === null) return null;
    }
    return node;
  }

  /** The first node of that name, itself first, then depth first. */
  findByName(name: string): GameNode | null {
    if (this.name === name) return this;
    for (const child of this.children) {
      const found = child.findByName(name);
      if (found) return found;
    }
    return null;
  }

  // Components

  getComponent<T>(type: Class<T>): T | null {
    const components = this._components;
    for (let i = 0; i < components.length; i++) {
      const component = components[i]!;
      if (component instanceof type) return component as T;
    }
    return null;
  }

  addComponent<T extends Component>(type: ComponentClass<T>): T {
    const component = this._make(type);
    if (this.shown) {
      load(component);
      if (component.enabled && this.shown) turnOn(component);
    }
    return component;
  }

  ensureComponent<T extends Component>(type: ComponentClass<T>): T {
    return this.getComponent(type) ?? this.addComponent(type);
  }

  findComponent<T>(type: Class<T>): T | null {
    const own = this.getComponent(type);
    if (own) return own;
    for (const child of this.children) {
      const found = child.findComponent(type);
      if (found) return found;
    }
    return null;
  }

  findComponents<T>(type: Class<T>): T[] {
    const found: T[] = [];
    collect(this, type, found);
    return found;
  }

  // Touch

  on(type: TouchType, fn: TouchListener, owner?: object, capture = false): void {
    if (this._destroyed) return;
    this._touches ??= new TouchListeners();
    this._touches.add(type, fn, owner, capture);
  }

  off(type: TouchType, fn: TouchListener, owner?: object, capture = false): void {
    this._touches?.remove(type, fn, owner, capture);
  }

  offAll(type: TouchType): void {
    this._touches?.removeAll(type);
  }

  // For the engine

  /** Adds a component without running its hooks. Of some, such as the `Box`, a node has one at most. */
  _make<T extends Component>(type: ComponentClass<T>): T {
    const present = type._single ? this.getComponent(type) : null;
    if (present !== null) return present;
    const component = new type();
    (component as { node: GameNode }).node = this;
    component._destroyed = this._destroyed;
    this._components.push(component);
    component._attached();
    markDirty(this, Dirty.Visual);
    return component;
  }

  _drop(component: Component): void {
    const at = this._components.indexOf(component);
    if (at >= 0) this._components.splice(at, 1);
    markDirty(this, Dirty.Visual);
  }

  /** Out of the parent's list, without hooks. */
  _leave(): void {
    const parent = this._parent;
    if (parent === null) return;
    const siblings = parent.children as GameNode[];
    const at = siblings.indexOf(this);
    if (at >= 0) siblings.splice(at, 1);
    this._parent = null;
    markDirty(parent, Dirty.Tree);
  }

  /** Takes a child that is out of every tree, without hooks. */
  _adopt(child: GameNode): void {
    child._parent = this;
    (this.children as GameNode[]).push(child);
    markDirty(child, Dirty.Tree | Dirty.Transform);
  }

  /** Makes this node the root of the shown tree. Nodes that are shown already get no second `onEnable`. */
  _becomeRoot(): void {
    this._isRoot = true;
    if (this._active) reveal(this);
  }
}

const scratch: Point = { x: 0, y: 0 };

function markDestroyed(node: GameNode, components: Component[]): void {
  node._destroyed = true;
  for (const component of node._components) {
    component._destroyed = true;
    components.push(component);
  }
  for (const child of node.children) markDestroyed(child, components);
}

function collect<T>(node: GameNode, type: Class<T>, found: T[]): void {
  for (const component of node._components) if (component instanceof type) found.push(component as T);
  for (const child of node.children) collect(child, type, found);
}
