import { readdirSync } from "node:fs";
import { join, relative, resolve, sep } from "node:path";
import { fileURLToPath } from "node:url";

export const ROOT = resolve(fileURLToPath(import.meta.url), "../../..");
/** Where `npm start` keeps the players. */
export const DATA = resolve(ROOT, "data");

/**
 * The path from a folder to a file. Relative paths become addresses, import texts and keys, so the tools write them
 * with slashes on every system; this is the one place that converts them.
 */
export function pathFrom(folder: string, file: string): string {
  return relative(folder, file).replaceAll(sep, "/");
}

/** The files below a folder, by their paths from it, in a fixed order. */
export function filesIn(folder: string): string[] {
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => pathFrom(folder, join(entry.parentPath, entry.name)))
    .sort();
}
