import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { AssetHost } from "../assets/AssetHost";
import { Texture } from "../assets/pictures";

/** Reads built bundles from a folder, synchronously, so that a test never waits. Decodes no pictures or sounds. */
export function fileHost(folder: string): AssetHost {
  return {
    json: async (file) => JSON.parse(readFileSync(join(folder, file), "utf8")),
    picture: async () => new Texture(0, 0, null),
    sound: async () => null,
  };
}
