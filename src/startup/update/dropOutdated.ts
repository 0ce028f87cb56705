import type { NativeFiles } from "#engine";
import { type Manifest, readManifest } from "./manifest";
import { recordOf, tempOf } from "./storage";

/**
 * An application that came newer from the store brings newer files along. What was downloaded for the old one would hide
 * them, so it goes. True when there was something.
 */
export function dropOutdated(files: NativeFiles, root: string, name: string): boolean {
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
