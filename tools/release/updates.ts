import { readFileSync } from "node:fs";
import { join } from "node:path";
import { ed25519 } from "@noble/curves/ed25519.js";
import { sha256 } from "@noble/hashes/sha2.js";
import { bytesToHex, hexToBytes, utf8ToBytes } from "@noble/hashes/utils.js";
import { FIRST_BUNDLES } from "#engine/assets/bundleLayout";
import type { Manifest } from "#startup/update/manifest";
import { MAIN_PACKAGE, MAIN_SCRIPT, PACKAGES } from "#startup/update/packages";
import { RECORDS } from "#startup/update/storage";
import { filesIn } from "../assets/paths";
import { bundleOf, writeInto } from "./folders";

/** Writes into the page's folder what each package consists of. They need no signature there: the store signs it all. */
export function shipManifests(page: string, version: number): void {
  for (const content of manifestsOf(page, version)) {
    const record = { manifest: JSON.stringify(content), signature: "" };
    writeInto(page, `${RECORDS}/${content.package}.json`, JSON.stringify(record));
  }
}

/** Writes what the update server holds for the page in `page`. */
export function publishUpdate(page: string, version: number, privateKey: string, folder: string): void {
  for (const content of manifestsOf(page, version)) {
    const target = join(folder, content.package);
    for (const [path, { sha256: hash }] of Object.entries(content.files)) {
      writeInto(target, `files/${hash}`, readFileSync(join(page, path)));
    }
    const manifest = JSON.stringify(content);
    const signature = bytesToHex(ed25519.sign(utf8ToBytes(manifest), hexToBytes(privateKey)));
    writeInto(target, "manifest.json", JSON.stringify({ manifest, signature }));
    writeInto(target, "version.json", JSON.stringify({ version }));
  }
}

function manifestsOf(page: string, version: number): Manifest[] {
  const paths = filesIn(page);
  return PACKAGES.map((name) => {
    const files: Manifest["files"] = {};
    for (const path of paths.filter((path) => packageOf(path) === name)) {
      const bytes = readFileSync(join(page, path));
      files[path] = { size: bytes.length, sha256: bytesToHex(sha256(bytes)) };
    }
    return { package: name, version, files };
  });
}

/** Null for the page and its boot script, which change only with the application. */
function packageOf(path: string): string | null {
  const bundle = bundleOf(path);
  return path === MAIN_SCRIPT || (bundle !== null && FIRST_BUNDLES.includes(bundle)) ? MAIN_PACKAGE : bundle;
}
