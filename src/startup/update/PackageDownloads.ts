/*
 * Keeps one updater per package and hands it the address, the key, the native files and a way to
 * fetch bytes. An updater takes its settings when it is created and is reused from then on, so
 * init() has to come before the first getUpdater(). A later init() reaches only updates created
 * after it, or after restart() has emptied the map.
 */
import { app, files } from "#engine";
import { Context, logger } from "#framework";
import { HttpDataType, HttpResponseType, HttpService } from "#net";
import type { UpdateManager, UpdateManagerSettings } from "./downloader";
import { PackageUpdater } from "./PackageUpdater";

const log = logger("PackageDownloads");
const TIMEOUT_MS = 60_000;

interface Settings {
  /** The package with the running code. */
  mainPackage: string;
  publicKey: string;
}

/** Downloads packages over HTTP and checks them against the key that the build brings along. */
export class PackageDownloads implements UpdateManager {
  private updaters = new Map<string, PackageUpdater>();
  private current: UpdateManagerSettings = { packageUrl: "", enableLog: true, localRoot: "" };

  constructor(private readonly settings: Settings) {}

  init(settings: UpdateManagerSettings): void {
    this.current = settings;
  }

  get localRoot(): string {
    return this.current.localRoot;
  }

  getUpdater(name: string): PackageUpdater {
    const known = this.updaters.get(name);
    if (known) return known;
    const { packageUrl, enableLog, localRoot } = this.current;
    // One trailing slash is dropped, so "host/" and "host" both give "host/config". The files must
    // be there, which the service checks before it asks for an updater.
    const updater = new PackageUpdater(name, {
      url: `${packageUrl.replace(/\/$/, "")}/${name}`,
      publicKey: this.settings.publicKey,
      fetch: fetchBytes,
      files: files!,
      root: localRoot,
      waitsForRestart: name === this.settings.mainPackage,
      log: (...values) => enableLog && log.warn(...values),
    });
    this.updaters.set(name, updater);
    return updater;
  }

  restart(): void {
    for (const updater of this.updaters.values()) updater.destroy();
    this.updaters.clear();
    // Nobody waits for the restart, so a failure ends in the log, whatever enableLog says.
    app.restart().catch((error) => log.warn("game.restart failed:", error));
  }
}

async function fetchBytes(url: string): Promise<Uint8Array> {
  const { data } = await Context.requireService(HttpService).get(url, {
    responseType: HttpResponseType.ARRAY_BUFFER,
    dataType: HttpDataType.TEXT,
    timeout: TIMEOUT_MS,
  });
  return new Uint8Array(data as ArrayBuffer);
}
