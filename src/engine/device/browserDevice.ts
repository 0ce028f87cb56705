/*
 * Serves the device interface from browser globals; errors thrown by `localStorage` reach the
 * caller.
 */
import type { DeviceHost } from "./DeviceHost";
import { WebSound } from "./webSound";

let sound: WebSound | null = null;

export const browserDevice: DeviceHost = {
  host: "browser",
  storage: {
    get: (key) => localStorage.getItem(key),
    set: (key, value) => localStorage.setItem(key, value),
    remove: (key) => localStorage.removeItem(key),
  },
  get sound() {
    // Built at the first read, since the constructor needs `document`, while Node.js also imports
    // this module.
    sound ??= new WebSound();
    return sound;
  },
  openUrl(url) {
    window.open(url, "_blank", "noopener");
  },
  restart() {
    location.reload();
    // Never settles: the page unloads first.
    return new Promise(() => {});
  },
  reloadPage: () => location.reload(),
};
