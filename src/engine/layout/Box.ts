import { Component } from "../Component";
import { Dirty, markDirty } from "../dirty";
import { registerComponent } from "../registry";

/** A component that gives its node's box a size, such as a text. */
export interface SizeSource {
  _giveSize(box: Box): void;
}

/** What keeps the box at the edges of the parent. */
interface Holder {
  readonly _destroyed: boolean;
  _follow(): void;
}

/** Boxes whose size or anchor has changed since the last layout. */
export const resized: Box[] = [];

let versions = 0;

/** The rectangle of a node, around its own point. Reading a size first settles what is pending for it. */
export class Box extends Component {
  static readonly _single = true;

  /** The size as last resolved. */
  _width = 100;
  _height = 100;
  _anchorX = 0.5;
  _anchorY = 0.5;
  /** Changes with every resize, and is unique among all boxes. */
  _version = ++versions;
  _holder: Holder | null = null;
  /** The source that has a new size pending. */
  _pending: SizeSource | null = null;
  /** The source that must be asked again whenever the width has changed. */
  _wrapped: SizeSource | null = null;
  _queued = false;
  private settling = false;

  get width(): number {
    if (this._holder !== null || this._pending !== null) this._settle();
    return this._width;
  }

  set width(value: number) {
    this._resize(value, this._height);
  }

  get height(): number {
    if (this._holder !== null || this._pending !== null) this._settle();
    return this._height;
  }

  set height(value: number) {
    this._resize(this._width, value);
  }

  get anchorX(): number {
    return this._anchorX;
  }

  set anchorX(value: number) {
    if (value === this._anchorX || this._destroyed) return;
    this._anchorX = value;
    this.noteSize();
  }

  get anchorY(): number {
    return this._anchorY;
  }

  set anchorY(value: number) {
    if (value === this._anchorY || this._destroyed) return;
    this._anchorY = value;
    this.noteSize();
  }

  setSize(width: number, height: number): void {
    this._resize(width, height);
  }

  /** Whether a point in the node's own units lies in the rectangle. */
  contains(x: number, y: number): boolean {
    const { width, height } = this;
    const left = -width * this._anchorX;
    const bottom = -height * this._anchorY;
    return x >= left && x <= left + width && y >= bottom && y <= bottom + height;
  }

  _resize(width: number, height: number): void {
    if ((width === this._width && height === this._height) || this._destroyed) return;
    if (width !== this._width && this._wrapped !== null) this._pending = this._wrapped;
    this._width = width;
    this._height = height;
    this.noteSize();
  }

  /** The size is taken lazily from `source`, at the next read. */
  _expect(source: SizeSource): void {
    if (this._pending !== null && this._pending !== source) this._settle();
    this._pending = source;
  }

  _settle(): void {
    if (this.settling || this._destroyed) return;
    this.settling = true;
    if (this._holder !== null) this._holder._follow();
    const pending = this._pending;
    if (pending !== null) {
      this._pending = null;
      pending._giveSize(this);
      // A width that the source set itself must not trigger it again.
      if (this._pending === pending) this._pending = null;
    }
    this.settling = false;
  }

  private noteSize(): void {
    this._version = ++versions;
    markDirty(this.node, Dirty.Size);
    if (this._queued) return;
    this._queued = true;
    resized.push(this);
  }
}

registerComponent("Box", Box, ["width", "height", "anchorX", "anchorY"]);
