/*
 * Supplies the outside disturbances of a monkey run. The monkey draws a weighted entry from the
 * table between its actions and awaits what it returns, while the platform's spies are set once,
 * before the first loading screen. Both draw from the dice that also steer the taps, so one more
 * or one fewer draw here changes the rest of a seed's run.
 */
import { vi } from "vitest";
import { ResourceId } from "#data";
import { timers, view } from "#engine";
import { SdkService, TapTapShareService } from "#platform";
import type { OnlineGame } from "../online";
import type { Dice } from "./Dice";
import { DAY_MS } from "./players";

/** The longest outlasts the countdown of the automatic loop and the wait for a ticket. */
export const LAGS_MS = [0, 0, 0, 80, 400, 1500, 5500];

/**
 * The result is only awaited, so a mishap may finish at once or return a promise that holds up the
 * monkey's next action.
 */
type Mishap = (online: OnlineGame, dice: Dice) => unknown;

/** What the world does to a player between two taps, and how often beside the others. */
export const MISHAPS: Readonly<Record<string, readonly [happen: Mishap, weight: number]>> = {
  "the socket drops": [({ control }, dice) => control.drop({ refuse: dice.pick([0, 0, 0, 1, 2]) }), 10],
  "the line is dead, then drops": [(online, dice) => online.loseLine(dice.pick([2, 10, 30])), 5],
  "the server is gone for good": [({ control }) => control.drop({ refuse: 10 }), 0.5],
  "the network changes its speed": [({ control }, dice) => control.lag({ ms: dice.pick(LAGS_MS) }), 8],
  "the player is kicked": [({ control }) => control.kick(), 0.5],
  "the day changes": [({ control }, dice) => control.clock({ add: dice.pick([1, 1, 1, 7]) * DAY_MS }), 3],
  "the page is hidden": [(online, dice) => online.hide(dice.pick([2, 40, 300])), 2],
  "the window is resized": [({ game }, dice) => game.resize(view.width, dice.pick([1280, 1500, 1680])), 2],
  "a mail arrives": [
    ({ control }) => control.mail({ title: "补偿", content: "抱歉", rewards: [[ResourceId.Gold, 500]] }),
    1,
  ],
};

/** A platform with every entry that any has, whose adverts and posts take time and don't always succeed. */
export function playOnFicklePlatform(dice: Dice): void {
  // Outcome and delay are both drawn during the call, so the order of draws doesn't depend on when
  // the timers fire.
  const later = <T>(outcomes: readonly T[]) => {
    const outcome = dice.pick(outcomes);
    return new Promise<T>((resolve) => timers.after(dice.pick([0, 200, 3000]), () => resolve(outcome)));
  };
  const watched = { success: true, rewarded: true };
  // The repeated entry is a weight: two in four adverts pay out, one ends without a reward and one
  // fails.
  const adverts = [watched, watched, { success: true, rewarded: false }, { success: false, rewarded: false }];
  const results = [{ success: true }, { success: false, errMsg: "取消" }];
  const sdk = SdkService.prototype;
  vi.spyOn(sdk, "showRewardAd").mockImplementation(() => later(adverts));
  vi.spyOn(sdk, "share").mockImplementation(() => later(results));
  vi.spyOn(sdk, "review").mockImplementation(() => later(results));
  vi.spyOn(sdk, "isTapTapPlatform").mockReturnValue(true);
  // Computed per call, so the answer about the sidebar can change within a run.
  vi.spyOn(sdk, "getDouyinSidebarState").mockImplementation(() => ({
    checked: true,
    available: true,
    enteredFromSidebar: dice.chance(0.3),
  }));
  vi.spyOn(TapTapShareService.prototype, "captureScreenshot").mockResolvedValue({ success: true, filePath: "a.png" });
}
