/*
 * Starts a game server, opens the game's entry script with the settings that lead to it, and
 * checks what a visitor meets first. Errors of the page gather in a list from the moment it is
 * watched.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import type { GameServer } from "#server/main";
import { startGameServer } from "#tools/browser/gameServer";
import { TestPage } from "#tools/browser/TestPage";

let server: GameServer;
let opened: TestPage;
const complaints: string[] = [];

beforeAll(async () => {
  const started = await startGameServer();
  server = started.server;
  opened = await TestPage.open("src/main.ts", [], {
    settings: started.settings,
    // Listeners added after open() has returned would miss what was reported during loading.
    watch(page) {
      page.on("pageerror", (error) => complaints.push(error.message));
      page.on("console", (message) => {
        if (message.type() === "error") complaints.push(message.text());
      });
    },
  });
});
afterAll(async () => {
  await opened?.close();
  await server?.stop();
});

test("the page opens with the login over the moving title scene, and nothing complains", async () => {
  const { page } = opened;
  await page.waitForFunction(() => globalThis.game?.state().screens.includes("LoginView"), undefined, {
    timeout: 30_000,
  });
  const first = await page.screenshot();
  await page.waitForTimeout(500);
  // Compared byte by byte: a scene that stands still for half a second fails here.
  expect((await page.screenshot()).equals(first)).toBe(false);
  expect(complaints).toEqual([]);
});
