/** Files of a native application. Paths are absolute. */
export interface NativeFiles {
  readonly writableDir: string;
  searchPaths: string[];
  /** The absolute paths of everything below, at any depth. Directories end in "/". */
  list(dir: string): string[];
  exists(path: string): boolean;
  /** Makes the folder and any parents that are missing. */
  makeDir(path: string): void;
  /** Renames a file or a directory in one step. A file at `to` is replaced. */
  move(from: string, to: string): void;
  removeFile(path: string): void;
  /** Removes the folder and all that is in it. */
  removeDir(path: string): void;
  /** Null when there is no such file. */
  read(path: string): Uint8Array | null;
  write(path: string, bytes: Uint8Array): void;
  /** Four bytes a pixel, the top row first. */
  writePng(path: string, rgba: Uint8Array, width: number, height: number): Promise<void>;
}

/** Null everywhere but in a native application. */
export let files: NativeFiles | null = null;

/** A native application brings its own, and so do tests. */
export function setNativeFiles(next: NativeFiles | null): void {
  files = next;
}
