import { browserDevice } from "./browserDevice";
import { setDeviceHost } from "./DeviceHost";
import { setNativeFiles } from "./files";
import { findShell } from "./nativeShell";

/** Takes files, links and restart from the native shell, if there is one. Storage and sound stay the web view's. */
export function enterShell(): void {
  const shell = findShell();
  if (!shell) return;
  setNativeFiles(shell.files);
  setDeviceHost({
    host: shell.os,
    storage: browserDevice.storage,
    sound: browserDevice.sound,
    openUrl: (url) => shell.openUrl(url),
    restart: () => shell.restart(),
    reloadPage: null,
  });
}
