/*
 * Stores build products in one folder under names derived from their content, so equal content
 * with the same ending shares one file.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { hashOf } from "./cache";

/** Files that are kept between builds, named after their content. */
export class Products {
  constructor(readonly folder: string) {
    mkdirSync(folder, { recursive: true });
  }

  put(content: string | Uint8Array, ending: string): string {
    const name = `${hashOf(content).slice(0, 16)}.${ending}`;
    const path = this.pathOf(name);
    // An existing file with this name already has this content, so writing is skipped.
    if (!existsSync(path)) writeFileSync(path, content);
    return name;
  }

  read(name: string): Buffer {
    return readFileSync(this.pathOf(name));
  }

  text(name: string): string {
    return readFileSync(this.pathOf(name), "utf8");
  }

  /** Removes what is no longer named in a text. */
  prune(text: string): void {
    // The pattern must fit the names that `put` makes. A text without any such name empties the
    // folder.
    const named = new Set(text.match(/[\w-]{16}\.\w+/g));
    for (const name of readdirSync(this.folder)) if (!named.has(name)) rmSync(this.pathOf(name));
  }

  pathOf(name: string): string {
    return join(this.folder, name);
  }
}
