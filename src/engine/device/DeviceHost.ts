import { browserDevice } from "./browserDevice";
import type { SoundOutput } from "./sound";

export interface Storage {
  get(key: string): string | null;
  set(key: string, value: string): void;
  remove(key: string): void;
}

/** The platform that hosts the game. */
export interface DeviceHost {
  readonly host: "browser" | "wechat" | "douyin" | "android" | "ios";
  readonly storage: Storage;
  readonly sound: SoundOutput;
  openUrl(url: string): void;
  /** Begins again with a fresh script state. Rejects when refused. */
  restart(): Promise<void>;
  /** In a browser only. */
  readonly reloadPage: (() => void) | null;
}

let device: DeviceHost = browserDevice;

export function deviceHost(): DeviceHost {
  return device;
}

export function setDeviceHost(next: DeviceHost): void {
  device = next;
}
