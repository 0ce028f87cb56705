/*
 * Calls listeners in the order they were added, even when the list changes during an emission.
 * Removal only nulls an entry, which leaves the list once no emission is running. Entries whose
 * owner is no longer valid are dropped when an emission or a registration comes across them.
 */
import { attempt } from "./report";
import { isValid } from "./valid";

type Listener = (a?: unknown, b?: unknown, c?: unknown) => void;

interface Entry {
  fn: Listener | null;
  owner: object | undefined;
  once: boolean;
}

/** A list of listeners with at most three arguments. */
export class Signal<A extends unknown[] = []> {
  private entries: Entry[] = [];
  private depth = 0;
  private holes = false;

  on(fn: (...a: A) => void, owner?: object): void {
    this.insert(fn as unknown as Listener, owner, false);
  }

  once(fn: (...a: A) => void, owner?: object): void {
    this.insert(fn as unknown as Listener, owner, true);
  }

  off(fn: (...a: A) => void, owner?: object): void {
    const wanted = fn as unknown as Listener;
    for (const entry of this.entries) if (entry.fn === wanted && entry.owner === owner) this.drop(entry);
    this.tidy();
  }

  clear(): void {
    for (const entry of this.entries) this.drop(entry);
    this.tidy();
  }

  /** True without any listener. */
  get empty(): boolean {
    return !this.entries.some(({ fn, owner }) => fn !== null && (owner === undefined || isValid(owner)));
  }

  /** Hot: three fixed parameters instead of a rest array. */
  readonly emit = this.send as unknown as (...a: A) => void;

  private send(a?: unknown, b?: unknown, c?: unknown): void {
    const entries = this.entries;
    // Fixed at the start: a listener added during this emission is not called by it, though a
    // nested emission that starts later includes it.
    const count = entries.length;
    if (count === 0) return;
    this.depth++;
    for (let i = 0; i < count; i++) {
      const entry = entries[i]!;
      const { fn, owner } = entry;
      if (fn === null) continue;
      if (owner !== undefined && !isValid(owner)) {
        this.drop(entry);
        continue;
      }
      // Dropped before the call, so that an emission from inside the listener cannot call it a
      // second time.
      if (entry.once) this.drop(entry);
      attempt(fn, owner, a, b, c);
    }
    this.depth--;
    this.tidy();
  }

  private insert(fn: Listener, owner: object | undefined, once: boolean): void {
    if (owner !== undefined && !isValid(owner)) return;
    // A signal that is seldom emitted would keep every destroyed owner in memory, and its whole tree with it.
    for (const entry of this.entries) if (entry.owner !== undefined && !isValid(entry.owner)) this.drop(entry);
    this.tidy();
    // A repeated pair of function and owner is ignored, and the first entry keeps its `once`.
    for (const entry of this.entries) if (entry.fn === fn && entry.owner === owner) return;
    this.entries.push({ fn, owner, once });
  }

  private drop(entry: Entry): void {
    entry.fn = null;
    this.holes = true;
  }

  private tidy(): void {
    // With two nested emissions, the inner one ends at depth 1 and leaves the holes; the outer one
    // reaches 0 and clears them.
    if (!this.holes || this.depth > 0) return;
    this.entries = this.entries.filter((entry) => entry.fn !== null);
    this.holes = false;
  }
}
