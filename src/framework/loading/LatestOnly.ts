import { type Component, type GameNode, isValid } from "#engine";

/**
 * Lets only the latest of several asynchronous runs go on, and none after the owner's end.
 *
 * ```ts
 * private readonly drawing = new LatestOnly(this);
 *
 * async draw(id: number) {
 *   const isLatest = this.drawing.begin();
 *   const row = await readRow(id);
 *   if (!isLatest()) return;
 *   this.label.text = row.name;
 * }
 * ```
 */
export class LatestOnly {
  private version = 0;

  /** @param owner none for a model, which has no node */
  constructor(private readonly owner?: GameNode | Component) {}

  /** Supersedes every earlier run. Call the result after each wait: false means stop. */
  begin(): () => boolean {
    const version = ++this.version;
    return () => version === this.version && (!this.owner || isValid(this.owner));
  }

  /** Supersedes every earlier run without beginning one. */
  cancel(): void {
    this.version++;
  }
}
