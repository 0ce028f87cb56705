import { resolve } from "node:path";
import { fileURLToPath } from "node:url";

export const ROOT = resolve(fileURLToPath(import.meta.url), "../../..");
/** Where `npm start` keeps the players. */
export const DATA = resolve(ROOT, "data");
