import { safeStorage } from "#data";
import type { NativeFiles } from "#engine";

const SEARCH_PATHS_KEY = "HotUpdateSearchPaths";

/** Lets the application look among the updated files first, from its next start on. Gives the whole list. */
export function storeSearchPaths(files: NativeFiles, root: string): string[] {
  const paths = [root, ...files.searchPaths.filter((path) => path !== root)];
  safeStorage.setItem(SEARCH_PATHS_KEY, JSON.stringify(paths));
  return paths;
}

/**
 * The list that was stored last, or null. Only the application's own folders count: whatever else got into the storage
 * must not become code. The folders in use are never lost: the system may have moved the application since.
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
  return kept.length > 0 ? [...new Set([...kept, ...own])] : null;
}

function isBelow(path: string, folder: string): boolean {
  return path.startsWith(`${folder.replace(/\/$/, "")}/`) && !path.split("/").includes("..");
}
