/** Names a screen: its prefab and the bundle that holds it. Keys are compared by identity; `ViewKeys` has them all. */
export class UIKey {
  constructor(
    readonly path: string,
    readonly bundle: string,
  ) {}

  get Path(): string {
    return this.path;
  }
}
