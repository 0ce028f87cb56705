import type { NativeFiles } from "./files";

/** The native application around the page. It sets the global `nativeShell` before any script of the page runs. */
export interface NativeShell {
  readonly os: "android" | "ios";
  /** At each start `searchPaths` holds the folder that the page was shipped in. */
  readonly files: NativeFiles;
  /** An address on the page's own origin at which the shell serves this file, uncached. */
  urlOf(path: string): string;
  openUrl(url: string): void;
  /** Loads the page again. Rejects when refused. */
  restart(): Promise<void>;
}

/** Null everywhere but in a native application. */
export function findShell(): NativeShell | null {
  return (globalThis as { nativeShell?: NativeShell }).nativeShell ?? null;
}

/** The address of a file of the game: in the first search path that has it, else beside the page. */
export function locate(path: string): string {
  const shell = findShell();
  const found = shell?.files.searchPaths.map((folder) => `${folder}/${path}`).find((file) => shell.files.exists(file));
  return shell && found ? shell.urlOf(found) : `./${path.split("/").map(encodeURIComponent).join("/")}`;
}
