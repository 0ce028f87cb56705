import type { NativeFiles } from "#engine";
import { type Manifest, readManifest } from "./manifest";
import { MAIN_PACKAGE, REMOTE_SUB_BUNDLES } from "./packages";
import { defaultRootOf, finishInstall, recordOf, tempOf } from "./storage";

type Warn = (...values: unknown[]) => void;

/** Puts the updated files in order and in front of the shipped ones. It runs before any file of the game is read. */
export function mountUpdates(files: NativeFiles, warn: Warn): void {
  const root = defaultRootOf(files);
  settlePackages(files, root, warn);
  if (files.exists(root)) files.searchPaths = [...new Set([root, ...files.searchPaths])];
}

/**
 * Ends the moves that the end of an earlier run has cut off, and makes way for newer files from the store. Gives the
 * packages whose files have changed by that.
 */
export function settlePackages(files: NativeFiles, root: string, warn: Warn): string[] {
  return [...REMOTE_SUB_BUNDLES, MAIN_PACKAGE].filter((name) => {
    try {
      const moved = finishInstall(files, root, name);
      return dropOutdated(files, root, name) || moved;
    } catch (error) {
      warn(`"${name}" 文件整理失败:`, error);
      return false;
    }
  });
}

/**
 * An application that came newer from the store brings newer files along. What was downloaded for the old one would hide
 * them, so it goes. True when there was something.
 */
function dropOutdated(files: NativeFiles, root: string, name: string): boolean {
  const downloaded = manifestIn(files, root, name);
  const folder = files.searchPaths.find((path) => path !== root && files.exists(recordOf(path, name)));
  const shipped = folder === undefined ? null : manifestIn(files, folder, name);
  if (!downloaded || !shipped || downloaded.version >= shipped.version) return false;

  const gathered = tempOf(root, name);
  if (files.exists(gathered)) files.removeDir(gathered);
  for (const path of Object.keys({ ...downloaded.files, ...shipped.files })) {
    if (files.exists(`${root}/${path}`)) files.removeFile(`${root}/${path}`);
  }
  // Last, so that the next start ends what this one has not.
  files.removeFile(recordOf(root, name));
  return true;
}

function manifestIn(files: NativeFiles, folder: string, name: string): Manifest | null {
  const bytes = files.read(recordOf(folder, name));
  return bytes && readManifest(bytes, name);
}
