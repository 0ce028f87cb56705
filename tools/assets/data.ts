import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import type { BundleOutput } from "./output";
import { ROOT } from "./paths";
import type { Source } from "./sources";

/** Tables, texts and clips go out as they are, without their white space. */
export function addData(sources: Source[], output: BundleOutput): void {
  for (const { kind, path, file } of sources) {
    if (kind !== "json" && kind !== "clip") continue;
    try {
      output.addJson(path, kind, JSON.parse(readFileSync(resolve(ROOT, file), "utf8")));
    } catch (error) {
      throw new Error(`${file}: ${(error as Error).message}`);
    }
  }
}
