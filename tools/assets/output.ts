/*
 * Gathers the files of one bundle in its folder, together with an index from asset path to entry.
 * Writing or placing a file records its name even when the disk already holds it, and `finish`
 * deletes whatever was not recorded, so it must be called last. Only `addJson` also makes the
 * index entry; after `write` or `place` the caller does that through `add`.
 */
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmdirSync,
  unlinkSync,
  writeFileSync,
} from "node:fs";
import { dirname, extname, join } from "node:path";
import type { IndexEntry } from "#engine/assets/kinds";
import { toSlicedJson } from "#engine/assets/slicedJson";
import { filesIn } from "./paths";
import type { Products } from "./products";

/** The files of one bundle, written only where their content differs, without leftovers. */
export class BundleOutput {
  readonly index: Record<string, IndexEntry> = {};
  /** How many files had to be written. */
  written = 0;
  private readonly files = new Set<string>();

  constructor(
    readonly name: string,
    readonly folder: string,
  ) {}

  add(path: string, entry: IndexEntry): void {
    // A second entry for a path stops the build instead of silently replacing the first.
    const other = this.index[path];
    if (other) throw new Error(`${path} is made twice, as ${other.kind} and as ${entry.kind}`);
    this.index[path] = entry;
  }

  addJson(path: string, kind: IndexEntry["kind"], content: unknown): void {
    const file = `${path}.json`;
    this.write(file, toSlicedJson(content));
    this.add(path, { kind, file });
  }

  /** Puts a kept file into the bundle. Its name tells its content, so browsers may keep it for ever. */
  place(products: Products, product: string, path: string): string {
    // For example, path `atlas/0` and product `a1b2c3d4e5.png` give `atlas/0.a1b2c3d4.png`.
    const file = `${path}.${product.slice(0, 8)}${extname(product)}`;
    const full = join(this.folder, file);
    this.files.add(file);
    // An existing file is not compared, since different content would have led to a different
    // name.
    if (!existsSync(full)) {
      mkdirSync(dirname(full), { recursive: true });
      copyFileSync(products.pathOf(product), full);
      this.written++;
    }
    return file;
  }

  write(file: string, content: string | Uint8Array): void {
    this.files.add(file);
    const full = join(this.folder, file);
    const bytes = typeof content === "string" ? Buffer.from(content) : content;
    // Equal bytes leave the file and the count untouched; a missing file reads as null and is
    // written.
    if (readIfThere(full)?.equals(bytes)) return;
    mkdirSync(dirname(full), { recursive: true });
    writeFileSync(full, bytes);
    this.written++;
  }

  /** Writes the index and removes what earlier builds left. */
  finish(): void {
    // Entries arrive in the order in which parallel work ends; sorting keeps that order out of the
    // index text.
    const sorted = Object.fromEntries(Object.entries(this.index).sort(([a], [b]) => (a < b ? -1 : 1)));
    this.write("index.json", JSON.stringify(sorted));
    // The index has to be written before this loop, or it would itself count as a leftover.
    for (const file of filesIn(this.folder)) if (!this.files.has(file)) unlinkSync(join(this.folder, file));
    removeEmptyFolders(this.folder);
  }
}

function readIfThere(path: string): Buffer | null {
  try {
    return readFileSync(path);
  } catch {
    return null;
  }
}

function removeEmptyFolders(folder: string): void {
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    if (entry.isDirectory()) removeEmptyFolders(join(folder, entry.name));
  }
  // Subfolders go first and the folder is listed again, so one that held nothing but empty folders
  // is removed too.
  if (readdirSync(folder).length === 0) rmdirSync(folder);
}
