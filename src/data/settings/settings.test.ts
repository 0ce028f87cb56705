/*
 * Runs the settings services against a fake device: a map stands in for the engine's storage, and
 * each operation named in `broken` throws. `GamePrefService` goes through the shared
 * `safeStorage`, whereas the tests of the guard make instances of their own, so a device given up
 * there stays usable for the others. Warnings are caught and counted, which shows when a fallback
 * was taken.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { storage } from "#engine";
import { Context } from "#framework";
import { DeviceService } from "./DeviceService";
import { DefaultGamePrefModel, GamePrefService } from "./GamePrefService";
import { SafeStorage, safeStorage } from "./SafeStorage";

const KEY = "qo_framework_gamePref";
const device = new Map<string, string>();
let broken: Set<"get" | "set" | "remove">;
let warn: ReturnType<typeof vi.spyOn>;

beforeEach(() => {
  device.clear();
  broken = new Set();
  const guarded = (operation: "get" | "set" | "remove") => {
    if (broken.has(operation)) throw new Error("full");
  };
  vi.spyOn(storage, "get").mockImplementation((key) => {
    guarded("get");
    return device.get(key) ?? null;
  });
  vi.spyOn(storage, "set").mockImplementation((key, value) => {
    guarded("set");
    device.set(key, value);
  });
  vi.spyOn(storage, "remove").mockImplementation((key) => {
    guarded("remove");
    device.delete(key);
  });
  warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  // The shared storage outlives the single test, so its memory copy of the key is dropped too.
  // This comes after the mocks because the first call probes the device.
  safeStorage.removeItem(KEY);
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  Context.getContainer().dispose();
});

test("values live on the device, and no probe is left there", () => {
  const safe = new SafeStorage();
  safe.setItem("a", "1");
  expect([...device]).toEqual([["a", "1"]]);
  device.delete("a");
  // While the device works its answer counts, even null; the "1" still held in memory is not used.
  expect(safe.getItem("a")).toBeNull();
});

test("a device that never works, or stops working, leaves the values in memory", () => {
  broken.add("set");
  const never = new SafeStorage();
  never.setItem("a", "1");
  // The failed probe is remembered, so three calls give one warning.
  expect([never.probe(), never.getItem("a"), warn.mock.calls.length]).toEqual([false, "1", 1]);

  broken.clear();
  const later = new SafeStorage();
  // Put there behind the guard's back: a value never read through it has no copy in memory and is
  // lost once reading fails.
  device.set("old", "x");
  later.setItem("a", "1");
  broken.add("get");
  expect([later.getItem("a"), later.getItem("old")]).toEqual(["1", null]);
  broken.clear();
  // Giving up is final for an instance. The device works again here, yet "b" goes to memory alone.
  later.setItem("b", "2");
  expect([later.getItem("b"), device.has("b")]).toEqual(["2", false]);
});

test("a failed removal is no reason to give the device up", () => {
  const safe = new SafeStorage();
  safe.setItem("a", "1");
  // Broken only after `setItem` has probed; the probe removes its own key, so an earlier failure
  // would count as a device that does not work.
  broken.add("remove");
  safe.removeItem("a");
  expect([safe.probe(), safe.getItem("a"), warn.mock.calls.length]).toEqual([true, "1", 0]);
});

test("the first start stores the defaults; settings survive a reload, automatic battle does not", () => {
  const first = new GamePrefService();
  expect(device.get(KEY)).toBe(
    '{"bgmVolume":1,"isBgmOn":true,"sfxVolume":1,"isSfxOn":true,"isVibrateOn":false,"isAutoBattleOn":false}',
  );
  first.gamePrefModel.bgmVolume = 0.35;
  first.setAutoBattleOn(true);
  first.save();
  // `save` writes false into a copy, so a battle running on automatic goes on.
  expect(first.gamePrefModel.isAutoBattleOn).toBe(true);
  expect(new GamePrefService().gamePrefModel).toEqual({ ...DefaultGamePrefModel, bgmVolume: 0.35 });
});

test("stored fields win over defaults, and unknown ones are kept", () => {
  device.set(KEY, '{"later":7,"bgmVolume":0.5,"isAutoBattleOn":true}');
  const prefs = new GamePrefService();
  expect(prefs.gamePrefModel).toEqual({ ...DefaultGamePrefModel, bgmVolume: 0.5, later: 7 });
  prefs.save();
  // Defaults are spread first, so known fields keep their order and "later" moves from the front
  // to the end.
  expect(device.get(KEY)).toMatch(/"isAutoBattleOn":false,"later":7}$/);
});

// The first text fails to parse; the other three parse but are not objects.
test.each(["{broken", "null", "[1]", "5"])("settings that read %s give way to the defaults", (text) => {
  device.set(KEY, text);
  expect(new GamePrefService().gamePrefModel).toEqual(DefaultGamePrefModel);
  expect(JSON.parse(device.get(KEY)!)).toEqual(DefaultGamePrefModel);
  expect(warn).toHaveBeenCalledOnce();
});

test("the phone vibrates when the player wants it, by the first runtime there is", () => {
  const calls: string[] = [];
  const runtime = (name: string) => ({
    vibrateShort: () => calls.push(`${name} short`),
    vibrateLong: () => calls.push(`${name} long`),
  });
  const prefs = new GamePrefService();
  Context.getContainer().register(prefs);
  const phone = new DeviceService();
  vi.stubGlobal("tt", runtime("tt"));
  phone.vibrateShort();
  prefs.gamePrefModel.isVibrateOn = true;
  phone.vibrateLong();
  vi.stubGlobal("wx", runtime("wx"));
  phone.vibrateShort();
  // A runtime without the method still wins over `tt`, so this call does nothing instead of
  // falling back.
  vi.stubGlobal("wx", {});
  phone.vibrateShort();
  expect(calls).toEqual(["tt long", "wx short"]);
});
