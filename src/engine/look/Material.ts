import type { Shader } from "../assets/kinds";

/** How something is drawn: as it is, in grey, or by a shader with values of its own. */
export class Material {
  static readonly NORMAL = new Material(null);
  static readonly GREY = new Material(null);

  /** Counts the changes of its values, for the renderer. */
  _version = 0;
  private readonly values = new Map<string, number>();

  constructor(readonly shader: Shader | null) {}

  /** Another one with the same values, to be changed on its own. */
  copy(): Material {
    const copy = new Material(this.shader);
    for (const [name, value] of this.values) copy.values.set(name, value);
    return copy;
  }

  set(name: string, value: number): void {
    if (this.values.get(name) === value) return;
    this.values.set(name, value);
    this._version++;
  }

  get(name: string): number {
    return this.values.get(name) ?? 0;
  }
}
