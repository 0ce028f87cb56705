/*
 * Plays music and effects in a headless game whose fake bundle leaves each load pending until the
 * test ends it, so that loads can finish in any order. A path with "missing" fails at once. What
 * was played is read back from the game as name, scale and loop.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AudioClip, assets, type Bundle, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context } from "#framework";
import { GamePrefService, type IGamePrefModel } from "../settings/GamePrefService";
import { AudioService } from "./AudioService";

let game: HeadlessGame;
let audio: AudioService;
let settings: IGamePrefModel;
/** Loads that wait for their end, by path. */
let loads: Map<string, () => void>;

beforeEach(async () => {
  game = await startHeadless();
  const prefs = new GamePrefService();
  Context.getContainer().register(prefs);
  settings = prefs.gamePrefModel;
  loads = new Map();
  const load = (path: string) =>
    path.includes("missing")
      ? Promise.reject(new Error("gone"))
      : new Promise((done) => loads.set(path, () => done(new AudioClip(path.split("/").at(-1)!, null, null))));
  vi.spyOn(assets, "loadBundle").mockResolvedValue({ name: "audio", load } as unknown as Bundle);
  // Comes last because the constructor needs the scene's canvas and the registered settings.
  audio = new AudioService({ bundleName: "audio", pathPrefix: "" });
});
afterEach(() => {
  vi.restoreAllMocks();
  Context.getContainer().dispose();
});

/**
 * The first settling lets the service get past loading the bundle; before that the path has no
 * entry in `loads`. The second lets it play the clip.
 */
const finish = async (path: string) => {
  await game.settle();
  loads.get(path)!();
  await game.settle();
};
const heard = () => game.sounds.map(({ name, scale, loop }) => `${name} ${scale} ${loop}`);

test("of two pieces of music the one asked for last plays, and goes on when asked for again", async () => {
  void audio.playBgm("folder/first.mp3");
  void audio.playBgm("folder/second.mp3");
  await finish("BGM/folder/second");
  // The older request ends last and finds another name wanted, so its clip is dropped.
  await finish("BGM/folder/first");
  // Already playing, so it returns without a load and can be awaited directly.
  await audio.playBgm("folder/second.mp3");
  expect(heard()).toEqual(["second 1 true"]);
  audio.stopBgm();
  void audio.resumeBgm();
  // Stopping keeps the name but not the playing state, so resuming loads the clip anew.
  await finish("BGM/folder/second");
  expect(heard()).toHaveLength(2);
});

test("with the music off nothing is loaded, but the wish is remembered", async () => {
  settings.isBgmOn = false;
  await audio.playBgm("BGM");
  expect(loads.size).toBe(0);
  // Must precede `setBgmEnable`, which switches only the source; `playBgm` asks the setting
  // itself.
  settings.isBgmOn = true;
  void audio.setBgmEnable(true);
  await finish("BGM/BGM");
  expect(heard()).toEqual(["BGM 1 true"]);
});

test("an effect is as loud as the setting times its own scale, and silent when effects are off", async () => {
  settings.sfxVolume = 0.8;
  audio.setSfxVolume(0.8);
  void audio.playOneShot("button", 0.5);
  await finish("SFX/button");
  // 0.8 from the setting times 0.5 from the call gives 0.4.
  expect(heard()).toEqual(["button 0.4 false"]);
  settings.isSfxOn = false;
  await audio.playOneShot("button");
  expect(heard()).toHaveLength(1);
});

test("a missing clip is named in the error; a scene that has ended hears nothing", async () => {
  await expect(audio.playOneShot("missing")).rejects.toThrow(
    "[AudioService] 加载音频失败: bundleName=audio, audioClipPath=SFX/missing",
  );
  void audio.playBgm("BGM");
  void audio.playOneShot("button");
  // Both loads are still pending here; when they end, the sources are no longer valid and the
  // clips are discarded.
  scenes.at("UI")!.destroy();
  await finish("BGM/BGM");
  await finish("SFX/button");
  expect(heard()).toEqual([]);
  expect(() => new AudioService()).toThrow("未找到 Canvas 节点");
});

test("clip paths are tidied", () => {
  const prefixed = new AudioService();
  expect(prefixed.buildClipPath("BGM", "/BGM.mp3")).toBe("Audio/BGM/BGM");
  expect(audio.buildClipPath("SFX", "sub\\x.WAV")).toBe("SFX/sub/x");
});
