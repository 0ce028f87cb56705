/*
 * Gives the update tests a device and a server. The device's files lie in real temporary folders,
 * and its changes can be made to stop at a chosen point; the server is a map from path to bytes.
 * What is shipped and, by default, what is published get their manifests from the same signing
 * function, whose usual key matches the exported public one. A test ships a version, publishes a
 * newer one, runs the updater against both and may then restart the device, which keeps its files.
 */
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { ed25519 } from "@noble/curves/ed25519.js";
import { sha256 } from "@noble/hashes/sha2.js";
import { bytesToHex, utf8ToBytes } from "@noble/hashes/utils.js";
import type { NativeFiles } from "#engine";
import { pathFrom } from "#tools/assets/paths";

const secretKey = new Uint8Array(32).fill(7);
export const PUBLIC_KEY = bytesToHex(ed25519.getPublicKey(secretKey));

/** The files of a native application in a temporary folder. The process can be cut off before any change. */
export class TestFiles implements NativeFiles {
  readonly writableDir = mkdtempSync(join(tmpdir(), "update-"));
  readonly shipped = mkdtempSync(join(tmpdir(), "shipped-"));
  searchPaths = [this.shipped];
  /** Changes that still happen; after them the process is dead. */
  left = Number.POSITIVE_INFINITY;

  /** The application begins anew, as the system starts it. */
  restart(): void {
    // Search paths live only in the running process, so the code under test has to put the updated
    // folder in front again.
    this.searchPaths = [this.shipped];
    this.left = Number.POSITIVE_INFINITY;
  }

  /** What the application finds under a name. */
  text(path: string): string | null {
    const folder = this.searchPaths.find((folder) => existsSync(join(folder, path)));
    return folder === undefined ? null : readFileSync(join(folder, path), "utf8");
  }

  list(dir: string): string[] {
    // The slash at the end marks folders; the code under test skips such entries when it moves or
    // removes files.
    return readdirSync(dir, { recursive: true, withFileTypes: true }).map(
      (entry) => `${dir}/${pathFrom(dir, join(entry.parentPath, entry.name))}${entry.isDirectory() ? "/" : ""}`,
    );
  }

  exists = existsSync;
  read = (path: string) => (existsSync(path) ? new Uint8Array(readFileSync(path)) : null);
  makeDir = (path: string) => this.change(() => mkdirSync(path, { recursive: true }));
  /**
   * A whole folder goes over in one rename and counts as a single change.
   */
  move = (from: string, to: string) => this.change(() => renameSync(from, to));
  removeFile = (path: string) => this.change(() => rmSync(path));
  removeDir = (path: string) => this.change(() => rmSync(path, { recursive: true }));
  /**
   * With left at 1, five bytes leave two on the disk, and the change below then throws.
   */
  write(path: string, bytes: Uint8Array): void {
    // A process that dies while it writes leaves half a file.
    if (this.left === 1) writeFileSync(path, bytes.subarray(0, bytes.length >> 1));
    this.change(() => writeFileSync(path, bytes));
  }
  async writePng(): Promise<void> {}

  private change(work: () => unknown): void {
    // Counts down before it tests: with left at 3, two changes go through and the third throws, as
    // do all later ones until a restart.
    if (--this.left < 1) throw new Error("the process is dead");
    work();
  }
}

type Contents = Record<string, string>;

/**
 * Another key gives a well-formed manifest that openManifest rejects and readManifest still
 * accepts.
 */
export function signedManifest(name: string, version: number, contents: Contents, key = secretKey): Uint8Array {
  const files = Object.fromEntries(
    Object.entries(contents).map(([path, text]) => {
      const bytes = utf8ToBytes(text);
      return [path, { size: bytes.length, sha256: bytesToHex(sha256(bytes)) }];
    }),
  );
  const manifest = JSON.stringify({ package: name, version, files });
  const signature = bytesToHex(ed25519.sign(utf8ToBytes(manifest), key));
  return utf8ToBytes(JSON.stringify({ manifest, signature }));
}

/** What the update server holds, by path below its root. */
export class TestServer {
  readonly files = new Map<string, Uint8Array>();
  /** Every answer, in order. */
  readonly asked: string[] = [];

  /**
   * A manifest of its own lets a test contradict version.json or the signature. Files of earlier
   * versions stay, as they are stored by hash.
   */
  publish(name: string, version: number, contents: Contents, manifest = signedManifest(name, version, contents)): void {
    this.files.set(`${name}/version.json`, utf8ToBytes(JSON.stringify({ version })));
    this.files.set(`${name}/manifest.json`, manifest);
    for (const text of Object.values(contents)) {
      const bytes = utf8ToBytes(text);
      this.files.set(`${name}/files/${bytesToHex(sha256(bytes))}`, bytes);
    }
  }

  answer(url: string): Uint8Array {
    const path = url.slice("https://updates.test/".length);
    const bytes = this.files.get(path);
    if (!bytes) throw new Error(`404 ${path}`);
    this.asked.push(path);
    return bytes;
  }
}

/** Installs a version with the application itself. */
export function ship(files: TestFiles, name: string, contents: Contents, version = 1): void {
  // Written past the change counter, so shipping uses up none of the changes left.
  mkdirSync(join(files.shipped, "manifests"), { recursive: true });
  writeFileSync(join(files.shipped, "manifests", `${name}.json`), signedManifest(name, version, contents));
  for (const [path, text] of Object.entries(contents)) {
    mkdirSync(join(files.shipped, path, ".."), { recursive: true });
    writeFileSync(join(files.shipped, path), text);
  }
}
