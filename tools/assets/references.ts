import { namedInTree } from "#engine/assets/AssetRef";
import type { IndexEntry } from "#engine/assets/kinds";
import type { NodeFile } from "#engine/assets/Prefab";
import { BUNDLES } from "./sources";

/** What bundles contain, by their names. */
export type Indexes = Map<string, Record<string, IndexEntry>>;

/** Finds the assets that a prefab refers to but that are missing or not yet loaded when it is needed. */
export function findGaps(address: string, tree: NodeFile, indexes: Indexes): string[] {
  const [home] = address.split(":");
  const gaps = new Set<string>();
  for (const { address: target, kind } of namedInTree(tree)) {
    const [bundle, path] = target.split(":");
    const entry = indexes.get(bundle)?.[path.replace(/\/spriteFrame$/, "")];
    if (entry?.kind !== kind) gaps.add(`there is no ${kind} ${target}`);
    else if (BUNDLES.indexOf(bundle) > BUNDLES.indexOf(home)) gaps.add(`${target} is loaded too late for it`);
  }
  return [...gaps];
}
