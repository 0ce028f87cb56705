import { existsSync } from "node:fs";
import { resolve } from "node:path";
import { filesIn, ROOT } from "./paths";

/** What players get, in the order in which the game loads it. */
export const SHIPPED_BUNDLES = ["resources", "main", "config", "audio", "common", "ui", "battle"];
/** `develop` holds sheets to look at. */
export const BUNDLES = [...SHIPPED_BUNDLES, "develop"];

export type SourceKind = "prefab" | "picture" | "recipe" | "clip" | "json" | "slices";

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

/** Every file below `assets/<bundle>/` that makes something. What only recipes and prefabs read has other endings or folders. */
export function findSources(): Source[] {
  return BUNDLES.flatMap((bundle) => listFiles(`assets/${bundle}`).flatMap((file) => sourceOf(bundle, file)));
}

function sourceOf(bundle: string, file: string): Source[] {
  const [ending, kind] = ENDINGS.find(([ending]) => file.endsWith(ending)) ?? [];
  if (!ending || !kind) return [];
  return [{ bundle, path: file.slice(`assets/${bundle}/`.length, -ending.length), kind, file }];
}

/** All files below a folder, relative to the project, in order. */
export function listFiles(folder: string): string[] {
  const full = resolve(ROOT, folder);
  return existsSync(full) ? filesIn(full).map((file) => `${folder}/${file}`) : [];
}
