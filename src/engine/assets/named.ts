import type { Kind } from "./kinds";

/** An asset as files name it: "bundle:path" and a kind. */
export interface Named {
  address: string;
  kind: Kind;
}

/** The assets that a file names, by `keyOf`. What is missing in its bundle is missing here. */
export type NamedAssets = ReadonlyMap<string, unknown>;

export function keyOf({ address, kind }: Named): string {
  return `${kind} ${address}`;
}
