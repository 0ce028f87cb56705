import type { Shader } from "../assets/kinds";
import { Signal } from "../Signal";

/** How something is drawn: as it is, in grey, or by a shader with values of its own. */
export class Material {
  static readonly NORMAL = new Material(null);
  static readonly GREY = new Material(null);

  /** Notifies the components drawn with it when a value changes. */
  readonly _changed = new Signal();
  private readonly values = new Map<string, number>();

  constructor(readonly shader: Shader | null) {}

  /** An independent copy with the same values. */
  copy(): Material {
    const copy = new Material(this.shader);
    for (const [name, value] of this.values) copy.values.set(name, value);
    return copy;
  }

  set(name: string, value: number): void {
    if (this.values.get(name) === value) return;
    this.values.set(name, value);
    this._changed.emit();
  }

  get(name: string): number {
    return this.values.get(name) ?? 0;
  }
}
