import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { join } from "node:path";
import type { Browser, Page } from "playwright-core";
import { build } from "vite";
import type { GameServer } from "../../server/main";
import { ROOT } from "../assets/paths";
import { launchChromium } from "./chromium";
import { filesOf } from "./files";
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
  ) {}

  static async open({ environment = "develop", flags }: Options = {}): Promise<BuiltGame> {
    const { server, settings } = await startGameServer();
    const [folder, browser] = await Promise.all([buildPage(environment, settings), launchChromium(flags)]);
    const pages = await servePages(folder);
    return new BuiltGame(`http://127.0.0.1:${(pages.address() as AddressInfo).port}/`, server, browser, pages);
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
  };
}

async function buildPage(environment: string, settings: Record<string, string>): Promise<string> {
  const outDir = join(ROOT, "build/pages", environment);
  Object.assign(process.env, settings);
  await build({ root: ROOT, mode: environment, logLevel: "warn", build: { outDir, emptyOutDir: true } });
  return outDir;
}

function servePages(folder: string): Promise<Server> {
  const page = filesOf(folder);
  const assets = filesOf(join(ROOT, "build"));
  const server = createServer((request, response) => {
    if (request.url === "/") request.url = "/index.html";
    page(request, response, () => assets(request, response, () => response.writeHead(404).end()));
  });
  return new Promise((done) => server.listen(0, "127.0.0.1", () => done(server)));
}
