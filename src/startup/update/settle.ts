import type { NativeFiles } from "#engine";
import { type Manifest, readManifest } from "./manifest";
import { PACKAGES } from "./packages";
import { defaultRootOf, finishInstall, isInstalling, recordOf, tempOf } from "./storage";

type Warn = (...values: unknown[]) => void;

/** Puts the updated files in order and in front of the shipped ones. It runs before any file of the game is read. */
export function mountUpdates(files: NativeFiles, warn: Warn): void {
  const root = defaultRootOf(files);
  settlePackages(files, root, warn);
  if (!files.exists(root)) return;
  files.searchPaths = [...new Set([root, ...files.searchPaths])];
  try {
    removeUnlisted(files, root);
  } catch (error) {
    warn("旧文件清理失败:", error);
  }
}

/**
 * Ends the moves that the end of an earlier run has cut off, and makes way for newer files from the store. Gives the
 * packages whose files have changed by that.
 */
export function settlePackages(files: NativeFiles, root: string, warn: Warn): string[] {
  return PACKAGES.filter((name) => {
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
 * Drops a download that does not suit the application which has come from the store since: it is older and would hide
 * the shipped files, or it lacks files that only the previous application had. True when it was dropped.
 */
function dropOutdated(files: NativeFiles, root: string, name: string): boolean {
  const downloaded = manifestIn(files, root, name);
  const folder = files.searchPaths.find((path) => path !== root && files.exists(recordOf(path, name)));
  const shipped = folder === undefined ? null : manifestIn(files, folder, name);
  if (!downloaded || !shipped) return false;
  const isComplete = Object.entries(downloaded.files).every(
    ([path, { sha256 }]) => shipped.files[path]?.sha256 === sha256 || files.exists(`${root}/${path}`),
  );
  if (isComplete && downloaded.version >= shipped.version) return false;

  const gathered = tempOf(root, name);
  if (files.exists(gathered)) files.removeDir(gathered);
  for (const path of Object.keys({ ...downloaded.files, ...shipped.files })) {
    if (files.exists(`${root}/${path}`)) files.removeFile(`${root}/${path}`);
  }
  // Last, so that the next start ends what this one has not.
  files.removeFile(recordOf(root, name));
  return true;
}

/** Pictures are named by their content, so every update leaves some behind that no installed version has. */
function removeUnlisted(files: NativeFiles, root: string): void {
  // The files of an unfinished installation are in no list yet.
  if (PACKAGES.some((name) => isInstalling(files, root, name))) return;
  const listed = new Set(PACKAGES.map((name) => recordOf(root, name)));
  for (const name of PACKAGES) {
    for (const path of Object.keys(manifestIn(files, root, name)?.files ?? {})) listed.add(`${root}/${path}`);
  }
  for (const entry of files.list(root)) if (!entry.endsWith("/") && !listed.has(entry)) files.removeFile(entry);
}

function manifestIn(files: NativeFiles, folder: string, name: string): Manifest | null {
  const bytes = files.read(recordOf(folder, name));
  return bytes && readManifest(bytes, name);
}
