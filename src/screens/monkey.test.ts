import { expect, test } from "vitest";
import { playMonkey, REACHABLE_SCREENS } from "#test/monkey/playMonkey";

// The long run has many seeds and more kinds of player: `npm run soak -- monkey`.

const ON_A_BUSY_MACHINE = { timeout: 300_000 };

test("a monkey with every feature reaches every screen and finds no fault", ON_A_BUSY_MACHINE, async () => {
  const goal = REACHABLE_SCREENS.filter((name) => name !== "GuideView");
  // Any change to a screen changes its way, so it gets several times the rounds that it usually needs.
  const { seen } = await playMonkey({ seed: 1, player: "rich", rounds: 200, goal });
  const missed = goal.filter((name) => !seen.has(name));
  const advice = "give each a button that opens it, or list it in NEVER_OPENED of test/support/monkey/playMonkey.ts";
  expect(missed, `the monkey found no way to ${missed.join(", ")}: ${advice}`).toEqual([]);
});

test("a monkey that the tutorial leads finds no fault", ON_A_BUSY_MACHINE, async () => {
  const { seen } = await playMonkey({ seed: 2, player: "new", rounds: 4 });
  expect(seen).toContain("GuideView");
});
