/*
 * Connects the engine to the mini-game runtime found on the global object. One audio context, or
 * null where there is none, is shared by the asset loader, the sound output and the lifecycle
 * listeners. The runtime's hide and show events are passed on through `app`, whose listeners
 * suspend and resume that context.
 */
import { setAssetHost } from "../assets/AssetHost";
import { app } from "../device/app";
import { type Storage, setDeviceHost } from "../device/DeviceHost";
import type { SoundOutput } from "../device/sound";
import { WebVoice } from "../device/webSound";
import { answerOf, type Runtime } from "./Runtime";
import { runtimeAssets } from "./runtimeAssets";

/**
 * Takes files, storage, sound and lifecycle events from the mini-game runtime.
 * @typeParam More further members of the runtime that the caller uses
 */
export function enterRuntime<More>(): Runtime & More {
  const { tt, wx } = globalThis as { tt?: Runtime & More; wx?: Runtime & More };
  // `tt` wins where both globals exist, and the host name below is chosen by the same test.
  const runtime = tt ?? wx;
  if (!runtime) throw new Error("There is no mini-game runtime");

  const audio = runtime.createWebAudioContext?.() ?? runtime.getAudioContext?.() ?? null;
  setAssetHost(runtimeAssets(runtime, audio));
  setDeviceHost({
    host: tt ? "douyin" : "wechat",
    storage: storageOf(runtime),
    sound: soundOf(audio),
    // A mini-game may not open pages of the web.
    openUrl() {},
    restart: () => restart(runtime),
    reloadPage: null,
  });
  runtime.onHide(() => app.hidden.emit());
  runtime.onShow(() => app.shown.emit());
  app.hidden.on(() => audio?.suspend());
  app.shown.on(() => audio?.resume());
  // A call or an alarm silences the game without hiding it.
  runtime.onTouchEnd(() => audio?.state !== "running" && audio?.resume());
  return runtime;
}

function storageOf(runtime: Runtime): Storage {
  return {
    get(key) {
      const value = runtime.getStorageSync(key);
      // An unknown key reads as an empty text, so a stored empty text also comes back as null.
      return typeof value === "string" && value !== "" ? value : null;
    },
    set: (key, value) => runtime.setStorageSync(key, value),
    remove: (key) => runtime.removeStorageSync(key),
  };
}

function soundOf(audio: AudioContext | null): SoundOutput {
  return {
    start(clip, volume, loop, brief) {
      const voice = new WebVoice(clip, volume, loop, brief);
      // The caller gets a voice in either case, but a brief sound in the background is stopped
      // without having begun.
      if (!audio || (brief && app.inBackground)) voice.stop();
      else voice.begin(audio);
      return voice;
    },
  };
}

async function restart(runtime: Runtime): Promise<void> {
  if (runtime.restartMiniProgramSync) return runtime.restartMiniProgramSync();
  if (!runtime.restartMiniProgram) throw new Error("This runtime cannot restart a game");
  // Only `fail` is handed on: a failure rejects the promise, and otherwise it stays pending.
  await answerOf(({ fail }) => runtime.restartMiniProgram?.({ fail }));
}
