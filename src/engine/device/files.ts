/** Files of a native application. Paths are absolute. */
export interface NativeFiles {
  readonly writableDir: string;
  searchPaths: string[];
  /** All below, directories end in "/". */
  list(dir: string): string[];
  exists(path: string): boolean;
  makeDir(path: string): void;
  /** Takes the place of a file that is there, in one step. */
  move(from: string, to: string): void;
  removeFile(path: string): void;
  removeDir(path: string): void;
  /** Null when there is no such file. */
  read(path: string): Uint8Array | null;
  write(path: string, bytes: Uint8Array): void;
  writePng(path: string, rgba: Uint8Array, width: number, height: number): Promise<void>;
}

/** Null everywhere but in a native application. */
export let files: NativeFiles | null = null;

/** A native application brings its own, and so do tests. */
export function setNativeFiles(next: NativeFiles | null): void {
  files = next;
}
