/*
 * Plays the built game in a browser while the test changes the same player on the server through
 * its control. The helpers below tie the shared ones to this file's page. What the server was told
 * is then checked by node paths on the screen.
 */
import type { Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { BuiltGame } from "#tools/browser/BuiltGame";
import { logIn, shown as shownOn, tap as tapOn } from "./player";

const ACCOUNT = "lamplighter";
const MAIN = "UI/UIViews/Layer_FULL/MainUI";
const FIGHT = `${MAIN}/contentRoot/FightUIView`;
const POPUPS = "UI/UIViews/Layer_POPUP";

let built: BuiltGame;
let page: Page;
beforeAll(async () => {
  built = await BuiltGame.open();
  page = await built.device();
});
afterAll(() => built?.close());

const shown = (path: string) => shownOn(page, path);
const tap = (path: string, child?: number) => tapOn(page, path, child);
/**
 * The path is handed over as an argument because the function runs in the page, where variables of
 * the test do not exist.
 */
const gone = (path: string) => page.waitForFunction((path) => !game.at(path), path);
const says = (path: string, text: string) =>
  page.waitForFunction(([path, text]) => game.text(path!) === text, [path, text]);

async function enter(): Promise<void> {
  // Loads the page anew, so a second call starts the game again and fetches the player's state
  // from the server.
  await page.goto(built.address);
  await logIn(page, ACCOUNT);
  await shown(FIGHT);
}

test("what the server grants is spent on level after level, and a stage reward is claimed", async () => {
  await enter();
  const { control } = built.server;
  control.set({ account: ACCOUNT, values: { stage: 2 } });
  // 250 pays for three levels at about 80 each, 240 together, and leaves about 10.
  control.give({ account: ACCOUNT, rewards: [[3, 250]] });
  const power = () => page.evaluate((path) => Number(game.text(path)), `${MAIN}/TopNode/fightPower`);
  const weak = await power();
  for (const level of ["2", "3", "4"]) {
    await tap(`${FIGHT}/BottomNode/upLvBtn`);
    await tap(`${POPUPS}/UpLvView/middle/defualtBtn`);
    await says(`${MAIN}/TopNode/lv`, level);
    // The next round taps a button of the lobby beneath this popup, so the popup has to be gone
    // first.
    await gone(`${POPUPS}/UpLvView`);
  }
  // Each cost about 80, which leaves too little for the next one.
  await shown(`${FIGHT}/BottomNode/expNode`);
  expect(await power()).toBeGreaterThan(weak);

  await enter();
  await shown(`${FIGHT}/topNode/mainStageReward/Node/item/canGet`);
  await tap(`${FIGHT}/topNode/mainStageReward/Node`, 0);
  await tap(`${POPUPS}/GemShopDrawResult/MediumBtn`);
  await gone(`${POPUPS}/GemShopDrawResult`);
  await says(`${MAIN}/TopNode/diamonds/res2`, "100");
});
