import { Component } from "../Component";
import { Dirty, markDirty } from "../dirty";
import { type Color, WHITE } from "./Color";
import { Material } from "./Material";

/** What pictures and texts have in common. */
export abstract class Tinted extends Component {
  /** For reading by the engine. */
  _color: Color = WHITE;
  private _material: Material = Material.NORMAL;
  /** A caller may hold `_color`, so the next write must allocate a new record. */
  private lent = true;

  /** Hot. The returned colour is never mutated later, and an assigned one is copied. */
  get color(): Readonly<Color> {
    this.lent = true;
    return this._color;
  }

  set color(value: Readonly<Color>) {
    const { _color: own } = this;
    const { r, g, b, a } = value;
    if ((r === own.r && g === own.g && b === own.b && a === own.a) || this._destroyed) return;
    if (this.lent) {
      this._color = { r, g, b, a };
      this.lent = false;
    } else {
      own.r = r;
      own.g = g;
      own.b = b;
      own.a = a;
    }
    this._redraw();
  }

  get material(): Material {
    return this._material;
  }

  set material(value: Material | null) {
    const next = value ?? Material.NORMAL;
    if (next === this._material || this._destroyed) return;
    this._material._changed.off(this._redraw, this);
    this._material = next;
    if (next.shader) next._changed.on(this._redraw, this);
    this._redraw();
  }

  /** The appearance has changed, but not the size. */
  _redraw(): void {
    markDirty(this.node, Dirty.Visual);
  }
}

/** Stored by every class that is tinted. */
export const TINTED = ["color", "material"] as const;
