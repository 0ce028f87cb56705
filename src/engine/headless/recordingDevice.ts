/*
 * Implements the device in memory: sounds, addresses and restarts are noted on the given game,
 * while stored values live in a map that is new with each call.
 */
import type { DeviceHost } from "../device/DeviceHost";
import type { HeadlessGame } from "./HeadlessGame";

/** Records what the game asks of the device. */
export function recordingDevice(game: HeadlessGame): DeviceHost {
  const kept = new Map<string, string>();
  return {
    host: "browser",
    storage: {
      get: (key) => kept.get(key) ?? null,
      set: (key, value) => kept.set(key, value),
      remove: (key) => kept.delete(key),
    },
    sound: {
      start({ name }, scale, loop) {
        game.sounds.push({ name, scale, loop });
        // Only `stop` ends a voice, so even a clip that does not loop stays playing until then.
        let playing = true;
        return {
          get playing() {
            return playing;
          },
          setVolume() {},
          stop() {
            playing = false;
          },
        };
      },
    },
    openUrl: (url) => game.urls.push(url),
    restart: async () => {
      game.restarts++;
    },
    reloadPage: null,
  };
}
