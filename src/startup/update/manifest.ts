import { sha256 } from "@noble/hashes/sha2.js";
import { bytesToHex, hexToBytes, utf8ToBytes } from "@noble/hashes/utils.js";
import { RECORDS } from "./storage";

/** What one version of a package consists of. */
export interface Manifest {
  package: string;
  version: number;
  /** By path below the folder of updated files. */
  files: Record<string, FileEntry>;
}

export interface FileEntry {
  size: number;
  sha256: string;
}

/** As it is sent and stored: the signature covers every byte of the text. */
interface SignedManifest {
  manifest: string;
  signature: string;
}

/** Without looking at the signature: for what is installed already. */
export function readManifest(bytes: Uint8Array, name: string): Manifest {
  return parse(unwrap(bytes).manifest, name);
}

/** Throws when the manifest is damaged, of another package, or not signed with the key that belongs to `publicKey`. */
export async function openManifest(bytes: Uint8Array, name: string, publicKey: string): Promise<Manifest> {
  const { manifest, signature } = unwrap(bytes);
  // Only a native application ever needs it.
  const { ed25519 } = await import("@noble/curves/ed25519.js");
  // The strict rules: under the lenient ones anybody can sign for a placeholder key such as all zeros.
  if (!ed25519.verify(hexToBytes(signature), utf8ToBytes(manifest), hexToBytes(publicKey), { zip215: false })) {
    throw new Error(`the manifest of "${name}" is not signed by us`);
  }
  return parse(manifest, name);
}

export function fits(bytes: Uint8Array, { size, sha256: hash }: FileEntry): boolean {
  return bytes.length === size && bytesToHex(sha256(bytes)) === hash;
}

function unwrap(bytes: Uint8Array): SignedManifest {
  const signed = JSON.parse(new TextDecoder().decode(bytes)) as Partial<SignedManifest> | null;
  if (typeof signed?.manifest !== "string" || typeof signed.signature !== "string") throw new Error("no manifest");
  return signed as SignedManifest;
}

function parse(text: string, name: string): Manifest {
  const { package: owner, version, files } = JSON.parse(text) as Manifest;
  if (owner !== name || !Number.isSafeInteger(version)) throw new Error(`no manifest of "${name}"`);
  for (const [path, { size, sha256 }] of Object.entries(files)) {
    if (!isSafe(path)) throw new Error(`a package must not write to "${path}"`);
    if (!Number.isSafeInteger(size) || size < 0 || !/^[0-9a-f]{64}$/.test(sha256)) throw new Error(`no hash: ${path}`);
  }
  return { package: owner, version, files };
}

/** Stays in the folder of updated files, and off the lists of what is installed. */
function isSafe(path: string): boolean {
  const parts = path.split("/");
  return parts[0] !== RECORDS && parts.every((part) => /^[^\\:\p{Cc}]+$/u.test(part) && part !== "." && part !== "..");
}
