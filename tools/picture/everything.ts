/*
 * Turns the `index.json` of each built bundle into addresses that `subjectsAt` can read; an index
 * that is not there makes the call throw.
 */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { IndexEntry } from "#engine/assets/kinds";
import { ROOT } from "../assets/paths";
import { BUNDLES } from "../assets/sources";

/** The addresses of every prefab and every figure. */
export function everything(): string[] {
  return BUNDLES.flatMap((bundle) => {
    const index = JSON.parse(readFileSync(join(ROOT, "build/bundles", bundle, "index.json"), "utf8")) as Record<
      string,
      IndexEntry
    >;
    const shown = Object.entries(index).filter(([, { kind }]) => kind === "prefab" || kind === "skeleton");
    // `#idle@0` asks for one still moment; without it a skeleton would give a subject for each
    // clip.
    return shown.map(([path, { kind }]) => `${bundle}:${path}${kind === "skeleton" ? "#idle@0" : ""}`);
  });
}
