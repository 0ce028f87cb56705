import { safeStorage } from "#data";
import type { NativeFiles } from "#engine";

/**
 * Where updated files lie. The root holds them as the application finds them; beside it, in the root's name with
 * "-temp", each package is gathered in a folder of its own. A complete one is renamed to its name with ".ready" and then
 * moved over, file by file. Whatever ends the application meanwhile, the rest is still there and goes over at the next
 * start.
 */

/** Holds, for each package, the list of what is installed. Always moved last. */
export const RECORDS = "manifests";

const SEARCH_PATHS_KEY = "HotUpdateSearchPaths";
const READY = ".ready";

export const tempOf = (root: string, name: string): string => `${root}-temp/${name}`;
export const recordOf = (folder: string, name: string): string => `${folder}/${RECORDS}/${name}.json`;

/** All of the package has been gathered: its list comes last. */
export function isGathered(files: NativeFiles, root: string, name: string): boolean {
  return files.exists(recordOf(tempOf(root, name), name));
}

/** Moves a gathered package over the installed files. Gives the number of files. */
export function install(files: NativeFiles, root: string, name: string): number {
  finishInstall(files, root, name);
  const gathered = tempOf(root, name);
  files.move(gathered, gathered + READY);
  return moveAll(files, gathered + READY, root);
}

/** Ends what an earlier run of the application has not. True when there was something. */
export function finishInstall(files: NativeFiles, root: string, name: string): boolean {
  const ready = tempOf(root, name) + READY;
  if (!files.exists(ready)) return false;
  moveAll(files, ready, root);
  return true;
}

function moveAll(files: NativeFiles, from: string, to: string): number {
  const entries = files
    .list(from)
    .filter((entry) => !entry.endsWith("/"))
    .map((entry) => entry.slice(from.length + 1));
  const isRecord = (entry: string): number => (entry.startsWith(`${RECORDS}/`) ? 1 : 0);
  for (const entry of entries.sort((a, b) => isRecord(a) - isRecord(b))) {
    makeFolderOf(files, `${to}/${entry}`);
    files.move(`${from}/${entry}`, `${to}/${entry}`);
  }
  files.removeDir(from);
  return entries.length;
}

export function makeFolderOf(files: NativeFiles, path: string): void {
  const folder = path.slice(0, path.lastIndexOf("/"));
  if (!files.exists(folder)) files.makeDir(folder);
}

/** Lets the application look among the updated files first, from its next start on. Gives the whole list. */
export function storeSearchPaths(files: NativeFiles, root: string): string[] {
  const paths = [root, ...files.searchPaths.filter((path) => path !== root)];
  safeStorage.setItem(SEARCH_PATHS_KEY, JSON.stringify(paths));
  return paths;
}

/**
 * The list that was stored last, or null. Only the application's own folders count: whatever else got into the storage
 * must not become code.
 */
export function readSearchPaths(files: NativeFiles): string[] | null {
  const stored = safeStorage.getItem(SEARCH_PATHS_KEY);
  if (!stored) return null;
  const paths: unknown = JSON.parse(stored);
  if (!Array.isArray(paths)) return null;
  const own = new Set(files.searchPaths);
  const isOwn = (path: unknown): path is string =>
    typeof path === "string" && (own.has(path) || isBelow(path, files.writableDir));
  const kept = paths.filter(isOwn);
  return kept.length > 0 ? kept : null;
}

function isBelow(path: string, folder: string): boolean {
  return path.startsWith(`${folder.replace(/\/$/, "")}/`) && !path.split("/").includes("..");
}
