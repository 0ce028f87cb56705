import { browserHost } from "./browserHost";
import type { Texture } from "./pictures";

/** Reads and decodes the files of the bundles. `file` begins with the name of the bundle. */
export interface AssetHost {
  json(file: string): Promise<unknown>;
  picture(file: string): Promise<Texture>;
  /** Whatever the sound output plays. */
  sound(file: string): Promise<unknown>;
}

let host: AssetHost = browserHost;

export function assetHost(): AssetHost {
  return host;
}

export function setAssetHost(next: AssetHost): void {
  host = next;
}
