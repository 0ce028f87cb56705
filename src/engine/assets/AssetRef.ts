import type { Kind } from "./kinds";
import type { NodeFile } from "./Prefab";

/** An asset as files name it: "bundle:path" and a kind. */
export interface AssetRef {
  address: string;
  kind: Kind;
}

/** The assets that a file names, by `keyOf`. What is missing in its bundle is missing here. */
export type NamedAssets = ReadonlyMap<string, unknown>;

export function keyOf({ address, kind }: AssetRef): string {
  return `${kind} ${address}`;
}

/** The assets that a tree names, other prefabs included. */
export function namedInTree(file: NodeFile): AssetRef[] {
  const found: AssetRef[] = [];
  const visit = (value: unknown): void => {
    if (typeof value !== "object" || value === null) return;
    if ("asset" in value) found.push({ address: value.asset as string, kind: (value as unknown as AssetRef).kind });
    else for (const entry of Object.values(value)) visit(entry);
  };
  const walk = (node: NodeFile): void => {
    if (node.prefab !== undefined) found.push({ address: node.prefab, kind: "prefab" });
    visit(node.components);
    node.children?.forEach(walk);
  };
  walk(file);
  return found;
}
