import { mkdtemp, rm } from "node:fs/promises";
import type { Server } from "node:http";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Browser, Page } from "playwright-core";
import { build } from "vite";
import type { GameServer } from "#server/main";
import { ROOT } from "../assets/paths";
import { launchChromium } from "./chromium";
import { filesOf, serve } from "./files";
import { startGameServer } from "./gameServer";

interface Options {
  environment?: "develop" | "production";
  flags?: string[];
}

/** The game as players get it: a built page in Chromium, and a server that keeps nobody. */
export class BuiltGame {
  private constructor(
    readonly address: string,
    readonly server: GameServer,
    private readonly browser: Browser,
    private readonly pages: Server,
    private readonly folder: string,
  ) {}

  static async open({ environment = "develop", flags }: Options = {}): Promise<BuiltGame> {
    const { server, settings } = await startGameServer();
    const [folder, browser] = await Promise.all([buildPage(environment, settings), launchChromium(flags)]);
    const pages = await serve(filesOf(folder), filesOf(join(ROOT, "build")));
    return new BuiltGame(pages.address, server, browser, pages.server, folder);
  }

  /** Another device: nothing is cached or stored, and the page is still blank. */
  async device(): Promise<Page> {
    const context = await this.browser.newContext({ viewport: { width: 720, height: 1280 } });
    return context.newPage();
  }

  readonly close = async (): Promise<void> => {
    await this.browser.close();
    this.pages.close();
    await this.server.stop();
    await rm(this.folder, { recursive: true });
  };
}

/** The page holds the address of its server, so games that run side by side must not share a folder. */
async function buildPage(environment: string, settings: Record<string, string>): Promise<string> {
  const outDir = await mkdtemp(join(tmpdir(), "ember-page-"));
  Object.assign(process.env, settings);
  await build({ root: ROOT, mode: environment, logLevel: "warn", build: { outDir, emptyOutDir: true } });
  return outDir;
}
