import type { IndexEntry } from "../../src/engine/assets/kinds";
import { BUNDLES } from "./sources";

/** What bundles contain, by their names. */
export type Indexes = Map<string, Record<string, IndexEntry>>;

/** Finds everything that a tree names and that is not there when the tree is needed. */
export function findGaps(address: string, tree: unknown, indexes: Indexes): string[] {
  const [home] = address.split(":");
  const gaps = new Set<string>();
  const check = (target: string, kind: string) => {
    const [bundle, path] = target.split(":");
    const entry = indexes.get(bundle)?.[path.replace(/\/spriteFrame$/, "")];
    if (entry?.kind !== kind) gaps.add(`there is no ${kind} ${target}`);
    else if (BUNDLES.indexOf(bundle) > BUNDLES.indexOf(home)) gaps.add(`${target} is loaded too late for it`);
  };
  const walk = (value: unknown) => {
    if (typeof value !== "object" || value === null) return;
    const { asset, kind, prefab } = value as Record<string, unknown>;
    if (typeof asset === "string") check(asset, String(kind));
    if (typeof prefab === "string") check(prefab, "prefab");
    for (const part of Object.values(value)) walk(part);
  };
  walk(tree);
  return [...gaps];
}
