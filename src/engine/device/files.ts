/** Files of a native application. Paths are absolute. */
export interface NativeFiles {
  readonly writableDir: string;
  searchPaths: string[];
  /** All below, directories end in "/". */
  list(dir: string): string[];
  exists(path: string): boolean;
  makeDir(path: string): void;
  move(from: string, to: string): void;
  removeFile(path: string): void;
  removeDir(path: string): void;
  writePng(path: string, rgba: Uint8Array, width: number, height: number): Promise<void>;
}

/** Null everywhere but in a native application. */
export const files: NativeFiles | null = null;
