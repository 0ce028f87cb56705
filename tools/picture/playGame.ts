import type { Page } from "playwright-core";
import { operate } from "#server/control";
import type { GameServer } from "#server/main";
import { startGameServer } from "../browser/gameServer";
import { TestPage } from "../browser/TestPage";
import { type Strip, takeStrip } from "./strip";

const PATIENCE_MS = 30_000;
/** The time that a screen takes to settle after the step that opened it. */
const SETTLE_MS = 600;
const LOGIN = "UI/UIViews/Layer_FULL/LoginView";
const SERVERS = "UI/UIViews/Layer_POPUP/SeletServerView/ScrollView/view/content";

/** Plays the real game with a server of its own, step by step, and photographs it. */
export async function playGame(
  steps: string,
  width: number,
  height: number,
  dpr: number,
  strip?: Strip,
): Promise<Buffer> {
  const { server, settings } = await startGameServer();
  const opened = await TestPage.open("src/main.ts", [], {
    settings,
    window: { viewport: { width, height }, deviceScaleFactor: dpr },
    watch(page) {
      page.on("pageerror", (error) => console.log(`  ${error.message}`));
      page.on("console", (message) => {
        if (["error", "warning"].includes(message.type())) console.log(`  ${message.text()}`);
      });
    },
  });
  const { page } = opened;
  try {
    await page.waitForFunction(() => globalThis.game?.state().scene, undefined, { timeout: PATIENCE_MS });
    for (const step of steps.split(";").map((each) => each.trim())) if (step) await take(step, page, server);
    if (strip) return await takeStrip(page, strip);
    await page.waitForTimeout(SETTLE_MS);
    return await page.screenshot();
  } finally {
    await opened.close();
    await server.stop();
  }
}

/**
 * "tap path", "type path some text", "text path", "key Escape", "wait 2", "login account",
 * "control operation {its fields}". Steps wait until their node is shown.
 */
async function take(step: string, page: Page, server: GameServer): Promise<void> {
  const [, verb, target = "", rest = ""] = /^(\S+)\s*(\S*)\s*(.*)$/.exec(step)!;
  if (verb === "wait") return page.waitForTimeout(Number(target) * 1000);
  if (verb === "control") {
    const { error } = operate(server.control, { op: target, ...JSON.parse(rest || "{}") });
    if (error) throw new Error(error);
    return;
  }
  if (verb === "login") return logIn(target, page, server);
  if (verb === "key") return page.keyboard.press(target);
  if (verb !== "tap" && verb !== "type" && verb !== "text") throw new Error(`No step is called "${verb}"`);
  await page
    .waitForFunction((path) => game.at(path)?.shown, target, { timeout: PATIENCE_MS })
    .catch(() => {
      throw new Error(`"${target}" was not shown within ${PATIENCE_MS / 1000} s`);
    });
  if (verb === "tap") await page.evaluate((path) => game.tap(path), target);
  if (verb === "type") await page.evaluate(([path, text]) => game.type(path!, text!), [target, rest]);
  if (verb === "text") console.log(`  ${target}: ${await page.evaluate((path) => game.text(path), target)}`);
}

async function logIn(account: string, page: Page, server: GameServer): Promise<void> {
  await take(`type ${LOGIN}/nameEditBox ${account}`, page, server);
  await take(`tap ${LOGIN}/btnLogin`, page, server);
  await page.waitForFunction((path) => game.at(path)?.children[1]?.shown, SERVERS);
  await page.waitForTimeout(SETTLE_MS);
  // The first child is the hidden template of the same name, so no path leads to the row.
  await page.evaluate((path) => {
    game.at(path)!.children[1]!.name = "chosen";
    game.tap(`${path}/chosen`);
  }, SERVERS);
  await page.waitForFunction((path) => !game.at(path), LOGIN);
  await page.waitForTimeout(SETTLE_MS);
}
