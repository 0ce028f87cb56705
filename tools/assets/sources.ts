import { readdirSync } from "node:fs";
import { resolve } from "node:path";
import { ROOT } from "./paths";

/** In the order in which the game loads them. */
export const BUNDLES = ["resources", "main", "config", "audio", "common", "ui", "battle"] as const;

export type SourceKind = "prefab" | "picture" | "recipe" | "clip" | "skeleton" | "json" | "slices";

export interface Source {
  bundle: string;
  /** Path in the bundle, without ending. */
  path: string;
  kind: SourceKind;
  /** Relative to the project. */
  file: string;
}

const ENDINGS: [ending: string, kind: SourceKind][] = [
  [".recipe.ts", "recipe"],
  [".tsx", "prefab"],
  [".svg", "picture"],
  [".clip.json", "clip"],
  ["slices.json", "slices"],
  [".json", "json"],
];

/** Every file below `assets/<bundle>/` that makes something. Modules and pictures that only recipes read have a folder of their own. */
export function findSources(): Source[] {
  return BUNDLES.flatMap((bundle) => findIn(bundle, ""));
}

function findIn(bundle: string, folder: string): Source[] {
  const place = `assets/${bundle}/${folder}`;
  const entries = readFolder(resolve(ROOT, place));
  return entries.flatMap((entry) => {
    if (entry.isDirectory()) return findIn(bundle, `${folder}${entry.name}/`);
    const [ending, kind] = ENDINGS.find(([ending]) => entry.name.endsWith(ending)) ?? [];
    if (!ending || !kind) return [];
    const path = folder + entry.name.slice(0, -ending.length);
    return [{ bundle, path, kind, file: place + entry.name }];
  });
}

function readFolder(path: string) {
  try {
    return readdirSync(path, { withFileTypes: true }).sort((a, b) => (a.name < b.name ? -1 : 1));
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === "ENOENT") return [];
    throw error;
  }
}
