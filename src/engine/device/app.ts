import { Signal } from "../Signal";
import { type DeviceHost, deviceHost, type Storage } from "./DeviceHost";

/** What the game keeps on the device. Every call may throw. */
export const storage: Storage = {
  get: (key) => deviceHost().storage.get(key),
  set: (key, value) => deviceHost().storage.set(key, value),
  remove: (key) => deviceHost().storage.remove(key),
};

let inBackground = typeof document !== "undefined" && document.hidden;

/** The application and what runs it. */
export const app = {
  get host(): DeviceHost["host"] {
    return deviceHost().host;
  },
  /** The application went into the background. */
  hidden: new Signal<[]>(),
  shown: new Signal<[]>(),
  get inBackground(): boolean {
    return inBackground;
  },
  openUrl(url: string): void {
    deviceHost().openUrl(url);
  },
  restart(): Promise<void> {
    return deviceHost().restart();
  },
  get reloadPage(): (() => void) | null {
    return deviceHost().reloadPage;
  },
};

app.hidden.on(() => {
  inBackground = true;
});
app.shown.on(() => {
  inBackground = false;
});
if (typeof document !== "undefined") {
  document.addEventListener("visibilitychange", () => (document.hidden ? app.hidden : app.shown).emit());
}
