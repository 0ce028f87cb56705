/** How far the update of one package is. */
export enum PackageUpdateState {
  Idle,
  Checking,
  /** Nobody knows what is installed. */
  LocalManifestUnreadable,
  RemoteVersionUnreadable,
  RemoteManifestDownloadFailed,
  /** Damaged, or not signed by us. */
  RemoteManifestUnreadable,
  /** Its size is known; the download may start. */
  NewVersionFound,
  UpToDate,
  Downloading,
  Extracting,
  Succeeded,
  Failed,
}

export const FAILURES: ReadonlySet<PackageUpdateState> = new Set([
  PackageUpdateState.LocalManifestUnreadable,
  PackageUpdateState.RemoteVersionUnreadable,
  PackageUpdateState.RemoteManifestDownloadFailed,
  PackageUpdateState.RemoteManifestUnreadable,
  PackageUpdateState.Failed,
]);
