import type { PackageUpdateState } from "./PackageUpdateState";

/** What the update needs of whatever downloads packages. */
export interface UpdateManager {
  init(settings: UpdateManagerSettings): void;
  /** The folder of the updated files. */
  readonly localRoot: string;
  /** The same object for the same name, for the whole run of the application. */
  getUpdater(name: string): Updater;
  /** Destroys every updater, then begins the application anew. */
  restart(): void;
}

export interface UpdateManagerSettings {
  packageUrl: string;
  enableLog: boolean;
  localRoot: string;
}

/** Updates one package. */
export interface Updater {
  readonly state: PackageUpdateState;
  readonly totalBytes: number;
  readonly downloadedBytes: number;
  readonly totalFiles: number;
  readonly sucFiles: readonly string[];
  readonly failedFiles: readonly string[];
  /** Bytes per second. */
  readonly downloadSpeed: number;
  /** Seconds; below 0 while nobody can tell. */
  readonly remainTime: number;
  readonly extractTotalBytes: number;
  readonly extractDoneBytes: number;

  /** Called at every change of the state and of the values. */
  observe(observer: (updater: Updater) => void): void;
  dropObservers(): void;
  check(): void;
  /** Downloads the version that the check found. */
  download(): void;
  destroy(): void;
}
