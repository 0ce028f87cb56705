import { cpSync, mkdirSync, readdirSync, writeFileSync } from "node:fs";
import { dirname, join, relative, sep } from "node:path";
import { BUNDLES_FOLDER } from "#engine/assets/bundleLayout";
import { SHIPPED_BUNDLES } from "../assets/sources";

/** The files below a folder, by their paths from it, with slashes and in a fixed order. */
export function filesIn(folder: string): string[] {
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, "/"))
    .sort();
}

export function writeInto(folder: string, path: string, content: string | Uint8Array): void {
  mkdirSync(dirname(join(folder, path)), { recursive: true });
  writeFileSync(join(folder, path), content);
}

/** @param built the folder of the asset build */
export function copyBundles(built: string, folder: string): void {
  for (const name of SHIPPED_BUNDLES)
    cpSync(join(built, name), join(folder, BUNDLES_FOLDER, name), { recursive: true });
}

/** The bundle that a path of a release lies in, or null. */
export function bundleOf(path: string): string | null {
  const [top, name] = path.split("/");
  return top === BUNDLES_FOLDER ? name! : null;
}
