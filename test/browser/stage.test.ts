/*
 * Fights one whole stage of the built game in real time, from the lobby through skill, drops and
 * boss to the result screen and back. The player is made strong through the server's control
 * beforehand, and at the end the rewards on the screen are compared with what the server holds for
 * the account.
 */
import type { Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { ResourceId } from "#data/constants/ResourceId";
import { BuiltGame } from "#tools/browser/BuiltGame";
import { logIn, shown, tap } from "./player";

const ACCOUNT = "swordhand";
const WHIRLWIND = 100801;
const START = "UI/UIViews/Layer_FULL/MainUI/contentRoot/FightUIView/BottomNode/btnStart";
const SKILL = "UI/UIViews/Layer_FULL/PlayCtrlView/BottomNode/activeSkill1";
const TRANSITION = "UI/UIViews/Layer_LOADING/EnterBattle";
const RESULT = "UI/UIViews/Layer_POPUP/BattleResultView";
const REWARDS = `${RESULT}/scrollView/view/content`;
const HUD = "Game/map/battleInfoNode";
/** The fight runs in real time, and slower where Chromium draws few frames. */
const FIGHT_MS = 150_000;

let built: BuiltGame;
let page: Page;
beforeAll(async () => {
  built = await BuiltGame.open();
  page = await built.device();
});
afterAll(() => built?.close());

const text = (path: string) => page.evaluate((path) => game.text(path), path);
const gone = (path: string) => page.waitForFunction((path) => !game.at(path), path);

test(
  "the first stage is fought from the start button to its rewards, and the second one waits",
  async () => {
    const { control } = built.server;
    const errors: string[] = [];
    page.on("pageerror", (error) => errors.push(error.message));
    // Covers the waits inside shown, gone and tap, which set no limit of their own. expect.poll is
    // Vitest's and keeps its own. One wait may take 150 seconds, the whole test 300.
    page.setDefaultTimeout(FIGHT_MS);
    await page.goto(built.address);
    await logIn(page, ACCOUNT);
    await shown(page, START);
    // Comes before the start button, because the fight is expected to show a button for this
    // skill.
    control.set({ account: ACCOUNT, values: { lv: 60, skills: [WHIRLWIND] } });
    await tap(page, START);

    await shown(page, SKILL);
    await gone(TRANSITION);
    expect(await text(`${HUD}/wavesNode/classLabel`)).toBe("第1关");
    await tap(page, SKILL);
    await shown(page, `${SKILL}/coolMask`);
    await shown(page, "Game/map/Layer/FloorLayer/dropItem");
    // The target grows past its normal size. waitForFunction looks on every animation frame by
    // default, so a short growth is noticed as well.
    await page.waitForFunction((bag) => game.at(bag)!.scaleX > 1, `${HUD}/wavesNode/target`);
    await shown(page, `${HUD}/bossBarNode`);

    await shown(page, `${REWARDS}/battleResultRewardItem/commonItem/lb`);
    expect([await text(`${RESULT}/resultLabel`), await text(`${RESULT}/classLabel`)]).toEqual(["战斗胜利", "第1关"]);
    const listed = () =>
      page.evaluate((path) => {
        // Cells that are switched off are left out, as they show no reward.
        const cells = game.at(path)!.children.filter(({ active }) => active);
        // The console finds nodes by name, and all cells have the same one.
        return cells.map((cell, at) => {
          // Numbered by position, so the first is found as `cell0`. The new names stay in the
          // running game: the path with battleResultRewardItem used above no longer finds these
          // cells, but further calls work, since they start from the parent.
          cell.name = `cell${at}`;
          return game.text(`${path}/${cell.name}/commonItem/lb`);
        });
      }, REWARDS);
    // Takes a single player as well as a list of them, and uses the first.
    const { resources, equips } = [control.player({ account: ACCOUNT })].flat()[0];
    expect(resources[ResourceId.Experience]).toBeGreaterThan(0);
    // The screen has its own order, and the drops are random.
    const granted = [...Object.values(resources).map(String), ...equips.map(({ lv }) => `Lv.${lv}`)];
    // Both sides are sorted as text, so only the contents count: an amount of 120 and a piece of
    // level 3 become "120" and "Lv.3". Everything the player owns is compared, which holds only if
    // the account had nothing before the fight. Polling gives the cells time to appear.
    await expect.poll(async () => (await listed()).sort()).toEqual(granted.sort());

    await tap(page, `${RESULT}/btnSure`);
    await shown(page, START);
    await gone(TRANSITION);
    // Accepts the stage number as a digit or as a Chinese numeral.
    await expect.poll(() => text(`${START}/stageIdValue`)).toMatch(/第(2|二)关/);
    expect(errors).toEqual([]);
  },
  2 * FIGHT_MS,
);
