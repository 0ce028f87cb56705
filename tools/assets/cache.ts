import { createHash } from "node:crypto";
import { mkdirSync, readFileSync, renameSync, statSync, writeFileSync } from "node:fs";
import { dirname, resolve } from "node:path";
import { ROOT } from "./paths";

type Stamp = [modified: number, size: number, hash: string];

interface Entry {
  /** What the result was made from: the key that the caller gave and the hashes of all files that were read. */
  key: string;
  files: Record<string, string>;
  result: unknown;
}

/** What a step read besides its key, and what it gives to be kept. */
export interface Outcome<Result> {
  files: Iterable<string>;
  result: Result;
}

export const hashOf = (content: string | Uint8Array) => createHash("sha1").update(content).digest("base64url");

/** Remembers the result of every step with the hashes of what it was made from, so that only what changed is made again. */
export class Cache {
  private stamps: Record<string, Stamp> = {};
  private entries: Record<string, Entry> = {};
  private readonly seen = new Map<string, string>();
  private readonly used = new Set<string>();
  private readonly running = new Map<string, Promise<unknown>>();
  private changed = false;

  constructor(private readonly file: string) {
    try {
      const saved = JSON.parse(readFileSync(file, "utf8"));
      this.stamps = saved.stamps;
      this.entries = saved.entries;
    } catch {
      // No cache yet, or a corrupt one: everything is rebuilt.
    }
  }

  /** The hash of a file's content, or "" when there is none. A file that looks untouched is not read again. */
  hashFile(path: string): string {
    const known = this.seen.get(path);
    if (known !== undefined) return known;
    const hash = this.readHash(path);
    this.seen.set(path, hash);
    return hash;
  }

  private readHash(path: string): string {
    const full = resolve(ROOT, path);
    const stat = statSync(full, { throwIfNoEntry: false });
    if (!stat?.isFile()) return "";
    const stamp = this.stamps[path];
    if (stamp && stamp[0] === stat.mtimeMs && stamp[1] === stat.size) return stamp[2];
    const hash = hashOf(readFileSync(full));
    this.stamps[path] = [stat.mtimeMs, stat.size, hash];
    this.changed = true;
    return hash;
  }

  /** The kept result of the step `name`, if nothing that it was made from has changed. */
  kept<Result>(name: string, key: string): Result | undefined {
    this.used.add(name);
    const entry = this.entries[name];
    if (entry?.key !== key) return undefined;
    for (const file in entry.files) if (this.hashFile(file) !== entry.files[file]) return undefined;
    return entry.result as Result;
  }

  keep<Result>(name: string, key: string, { files, result }: Outcome<Result>): Result {
    const hashes = Object.fromEntries([...files].map((file) => [file, this.hashFile(file)]));
    this.entries[name] = { key, files: hashes, result };
    this.changed = true;
    return result;
  }

  /** Concurrent callers with the same request share one run. */
  step<Result>(name: string, key: string, make: () => Promise<Outcome<Result>>): Promise<Result> {
    const running = this.running.get(name) as Promise<Result> | undefined;
    if (running) return running;
    const work = async () => this.kept<Result>(name, key) ?? this.keep(name, key, await make());
    const promise = work().finally(() => this.running.delete(name));
    this.running.set(name, promise);
    return promise;
  }

  /** The last result of a step, however old: better than nothing while its source is broken. */
  last<Result>(name: string): Result | undefined {
    return this.entries[name]?.result as Result | undefined;
  }

  /** Gives the text that was written, or null when nothing has changed. */
  save(): string | null {
    for (const name in this.entries) {
      if (this.used.has(name)) continue;
      delete this.entries[name];
      this.changed = true;
    }
    if (!this.changed) return null;
    mkdirSync(dirname(this.file), { recursive: true });
    const { stamps, entries } = this;
    const text = JSON.stringify({ stamps, entries });
    writeFileSync(`${this.file}.new`, text);
    renameSync(`${this.file}.new`, this.file);
    this.changed = false;
    return text;
  }
}
