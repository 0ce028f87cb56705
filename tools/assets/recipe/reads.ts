import fs from "node:fs";
import { syncBuiltinESMExports } from "node:module";
import { fileURLToPath } from "node:url";
import { pathFrom, ROOT } from "../paths";

/** Every file that the recipe of this thread has read, relative to the project: a change there makes it anew. */
export const reads = new Set<string>();

function note(path: unknown): void {
  if (typeof path !== "string" && !(path instanceof URL)) return;
  const file = path instanceof URL ? fileURLToPath(path) : path;
  reads.add(pathFrom(ROOT, file));
}

const { readFileSync } = fs;
const { readFile } = fs.promises;
fs.readFileSync = ((path: string, options: object) => {
  note(path);
  return readFileSync(path, options);
}) as typeof fs.readFileSync;
fs.promises.readFile = ((path: string, options: object) => {
  note(path);
  return readFile(path, options);
}) as typeof fs.promises.readFile;
syncBuiltinESMExports();
