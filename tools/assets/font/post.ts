import { readFileSync } from "node:fs";
import { parentPort } from "node:worker_threads";
import subsetFont from "subset-font";

/** Cuts a font to the given characters and posts it to the asset build. */
export async function postFont(file: string, characters: string): Promise<void> {
  parentPort!.postMessage(await subsetFont(readFileSync(file), characters, { targetFormat: "woff2" }));
}
