/*
 * Prepares all table texts before touching the disk, then makes the folder and writes one JSON
 * file per table in parallel.
 */
import { mkdir, writeFile } from "node:fs/promises";
import { tableTexts } from "./tables";

/** Writes the configuration tables to assets/config. */
const folder = new URL("../../assets/config/", import.meta.url);
const texts = tableTexts();
await mkdir(folder, { recursive: true });
await Promise.all([...texts].map(([name, text]) => writeFile(new URL(`${name}.json`, folder), text)));
console.log(`${texts.size} tables written`);
