import { cpSync, mkdirSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { BUNDLES_FOLDER } from "#engine/assets/bundleLayout";
import { SHIPPED_BUNDLES } from "../assets/sources";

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
