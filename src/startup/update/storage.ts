import type { NativeFiles } from "#engine";

/**
 * Where updated files lie. The root holds them as the application finds them; beside it, in the root's name with
 * "-temp", each package is gathered in a folder of its own. A complete one is renamed to its name with ".ready" and then
 * moved over, file by file. Whatever ends the application meanwhile, the rest is still there and goes over at the next
 * start.
 */

/** Holds, for each package, the list of what is installed. Always moved last. */
export const RECORDS = "manifests";

const READY = ".ready";

export const defaultRootOf = (files: NativeFiles): string => `${files.writableDir.replace(/\/$/, "")}/hot-update`;
export const tempOf = (root: string, name: string): string => `${root}-temp/${name}`;
export const recordOf = (folder: string, name: string): string => `${folder}/${RECORDS}/${name}.json`;

/** All of the package has been gathered: its list comes last. */
export function isGathered(files: NativeFiles, root: string, name: string): boolean {
  return files.exists(recordOf(tempOf(root, name), name));
}

/** Some files of the package may have been moved over, and others not. */
export function isInstalling(files: NativeFiles, root: string, name: string): boolean {
  return files.exists(tempOf(root, name) + READY);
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
  if (!isInstalling(files, root, name)) return false;
  moveAll(files, tempOf(root, name) + READY, root);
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
