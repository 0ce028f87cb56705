import { clock, type NativeFiles } from "#engine";
import type { Updater } from "./downloader";
import { type FileEntry, fits, type Manifest, openManifest, readManifest } from "./manifest";
import { PackageUpdateState } from "./PackageUpdateState";
import { storeSearchPaths } from "./searchPaths";
import { install, makeFolderOf, recordOf, tempOf } from "./storage";

export interface PackageSource {
  /** The folder of the package on the update server: "version.json", "manifest.json" and "files/<hash>". */
  url: string;
  /** Half of the key that signs our packages, in hexadecimal digits. */
  publicKey: string;
  fetch(url: string): Promise<Uint8Array>;
  files: NativeFiles;
  /** The folder of the updated files. */
  root: string;
  /** True for the package with the running code: its files stay aside until the application begins anew. */
  waitsForRestart: boolean;
  log(...values: unknown[]): void;
}

const PARALLEL = 4;
const TRIES = 3;

/** Fetches what is new in one package and puts nothing in place that is not exactly what we published. */
export class PackageUpdater implements Updater {
  state = PackageUpdateState.Idle;
  totalBytes = 0;
  downloadedBytes = 0;
  totalFiles = 0;
  sucFiles: string[] = [];
  failedFiles: string[] = [];
  downloadSpeed = 0;
  remainTime = -1;
  /** Packages come file by file. */
  readonly extractTotalBytes = 0;
  readonly extractDoneBytes = 0;

  private observers: ((updater: Updater) => void)[] = [];
  private destroyed = false;
  private manifestBytes: Uint8Array = new Uint8Array();
  private wanted: [path: string, entry: FileEntry][] = [];
  private startedAt = 0;

  constructor(
    private readonly name: string,
    private readonly source: PackageSource,
  ) {}

  observe(observer: (updater: Updater) => void): void {
    this.observers = [...this.observers, observer];
  }

  dropObservers(): void {
    this.observers = [];
  }

  destroy(): void {
    this.destroyed = true;
    this.dropObservers();
  }

  async check(): Promise<void> {
    this.report(PackageUpdateState.Checking);
    this.report(await this.compare());
  }

  async download(): Promise<void> {
    this.startedAt = clock.now();
    this.report(PackageUpdateState.Downloading);
    try {
      this.removeLeftovers();
      const waiting = [...this.wanted];
      const work = async () => {
        for (let next = waiting.shift(); next && !this.destroyed; next = waiting.shift()) await this.fetchFile(...next);
      };
      await Promise.all(Array.from({ length: PARALLEL }, work));
      if (this.destroyed) return;
      if (this.failedFiles.length === 0) this.finish();
      this.report(this.failedFiles.length === 0 ? PackageUpdateState.Succeeded : PackageUpdateState.Failed);
    } catch (error) {
      this.source.log(`package "${this.name}":`, error);
      this.report(PackageUpdateState.Failed);
    }
  }

  private async compare(): Promise<PackageUpdateState> {
    const { fetch, url, publicKey, log } = this.source;
    let failure = PackageUpdateState.LocalManifestUnreadable;
    try {
      const installed = this.readInstalled();

      failure = PackageUpdateState.RemoteVersionUnreadable;
      if (!url.startsWith("https://")) throw new Error(`packages come over https only, not from "${url}"`);
      const { version } = JSON.parse(new TextDecoder().decode(await fetch(`${url}/version.json`)));
      if (!Number.isSafeInteger(version)) throw new Error("no version");
      if (version <= installed.version) return PackageUpdateState.UpToDate;

      failure = PackageUpdateState.RemoteManifestDownloadFailed;
      const bytes = await fetch(`${url}/manifest.json`);

      failure = PackageUpdateState.RemoteManifestUnreadable;
      const content = await openManifest(bytes, this.name, publicKey);
      // An old list with a good signature must not bring old faults back.
      if (content.version <= installed.version) throw new Error(`version ${content.version} is not newer`);
      this.manifestBytes = bytes;
      this.plan(content, installed);
      return PackageUpdateState.NewVersionFound;
    } catch (error) {
      log(`package "${this.name}":`, error);
      return failure;
    }
  }

  /** The newest list is in the first folder that the application looks into. */
  private readInstalled(): Manifest {
    const { files, log, root } = this.source;
    for (const folder of new Set([root, ...files.searchPaths])) {
      const bytes = files.read(recordOf(folder, this.name));
      if (!bytes) continue;
      try {
        return readManifest(bytes, this.name);
      } catch (error) {
        log(`package "${this.name}" in ${folder}, everything is fetched anew:`, error);
        return { package: this.name, version: 0, files: {} };
      }
    }
    throw new Error("there is no list of what is installed");
  }

  private plan(content: Manifest, installed: Manifest): void {
    this.wanted = Object.entries(content.files).filter(
      ([path, { sha256 }]) => !Object.hasOwn(installed.files, path) || installed.files[path]!.sha256 !== sha256,
    );
    this.totalFiles = this.wanted.length;
    this.totalBytes = this.wanted.reduce((sum, [, { size }]) => sum + size, 0);
    this.downloadedBytes = 0;
    this.sucFiles = [];
    this.failedFiles = [];
    this.downloadSpeed = 0;
    this.remainTime = -1;
  }

  /** What an earlier run gathered for another version would end up among the new files. */
  private removeLeftovers(): void {
    const { files, root } = this.source;
    const folder = tempOf(root, this.name);
    if (!files.exists(folder)) return;
    const wanted = new Set(this.wanted.map(([path]) => `${folder}/${path}`));
    for (const entry of files.list(folder)) if (!entry.endsWith("/") && !wanted.has(entry)) files.removeFile(entry);
  }

  private async fetchFile(path: string, entry: FileEntry): Promise<void> {
    const good = await this.obtain(`${tempOf(this.source.root, this.name)}/${path}`, entry);
    if (this.destroyed) return;
    if (good) {
      this.sucFiles.push(path);
      this.downloadedBytes += entry.size;
    } else {
      this.failedFiles.push(path);
    }
    const seconds = (clock.now() - this.startedAt) / 1000;
    const left = this.totalBytes - this.downloadedBytes;
    this.downloadSpeed = seconds > 0 ? this.downloadedBytes / seconds : 0;
    this.remainTime = this.downloadSpeed > 0 ? Math.ceil(left / this.downloadSpeed) : -1;
    this.report(PackageUpdateState.Downloading);
  }

  private async obtain(target: string, entry: FileEntry): Promise<boolean> {
    const { files, fetch, url, log } = this.source;
    const there = files.read(target);
    // Left by an earlier run that was cut off.
    if (there && fits(there, entry)) return true;
    for (let attempt = 1; attempt <= TRIES && !this.destroyed; attempt++) {
      try {
        const bytes = await fetch(`${url}/files/${entry.sha256}`);
        if (this.destroyed) return false;
        if (!fits(bytes, entry)) throw new Error("not what was published");
        makeFolderOf(files, target);
        files.write(target, bytes);
        return true;
      } catch (error) {
        log(`package "${this.name}", ${target}:`, error);
      }
    }
    return false;
  }

  private finish(): void {
    const { files, root, waitsForRestart } = this.source;
    // With its list the package is complete.
    const record = recordOf(tempOf(root, this.name), this.name);
    makeFolderOf(files, record);
    files.write(record, this.manifestBytes);
    // The folder is looked into before anything lies there, so that no moment shows half of it.
    const searchPaths = storeSearchPaths(files, root);
    if (waitsForRestart) return;
    files.searchPaths = searchPaths;
    install(files, root, this.name);
  }

  private report(state: PackageUpdateState): void {
    if (this.destroyed) return;
    this.state = state;
    for (const observer of this.observers) observer(this);
  }
}
