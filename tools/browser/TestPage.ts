import { readFileSync } from "node:fs";
import type { Server } from "node:http";
import { dirname, join } from "node:path";
import { build, type Plugin } from "esbuild";
import type { Browser, BrowserContextOptions, Page } from "playwright-core";
import { filesIn, ROOT } from "../assets/paths";
import { launchChromium } from "./chromium";
import { filesOf, type Handler, serve } from "./files";

interface PageOptions {
  /** Settings as `import.meta.env` holds them. */
  settings?: Record<string, string>;
  /** The window and its resolution. */
  window?: BrowserContextOptions;
  /** Sees the page before it opens. */
  watch?(page: Page): void;
}

/** A page in Chromium that runs one module of the project, with the built assets beside it. */
export class TestPage {
  private constructor(
    readonly page: Page,
    private readonly browser: Browser,
    private readonly server: Server,
  ) {}

  /**
   * @param module path below the project; only what it imports has to compile
   * @param flags of the browser
   */
  static async open(module: string, flags: string[] = [], options: PageOptions = {}): Promise<TestPage> {
    const [script, browser] = await Promise.all([bundle(module, options.settings ?? {}), launchChromium(flags)]);
    const { address, server } = await serve(pageWith(script), filesOf(join(ROOT, "build")));
    const page = await browser.newPage(options.window);
    options.watch?.(page);
    await page.goto(address);
    return new TestPage(page, browser, server);
  }

  readonly close = async (): Promise<void> => {
    await this.browser.close();
    this.server.close();
  };
}

/** esbuild has no `import.meta.glob`: this writes out the imports that `src/screens/index.ts` stands for. */
export const allScreens: Plugin = {
  name: "all-screens",
  setup(build) {
    build.onLoad({ filter: /src[\\/]screens[\\/]index\.ts$/ }, ({ path }) => ({
      contents: filesIn(dirname(path))
        .filter((file) => /\/(?!test)[^/.]+\.ts$/.test(file))
        .map((file) => `import "./${file}";`)
        .join("\n"),
    }));
  },
};

async function bundle(module: string, settings: Record<string, string>): Promise<string> {
  const result = await build({
    entryPoints: [join(ROOT, module)],
    bundle: true,
    write: false,
    format: "esm",
    target: "es2022",
    sourcemap: "inline",
    define: { "import.meta.env": JSON.stringify({ MODE: "develop", ...settings }) },
    logLevel: "error",
    plugins: [allScreens],
  });
  return result.outputFiles[0]!.text;
}

function pageWith(script: string): Handler {
  const style = readFileSync(join(ROOT, "src/page.css"), "utf8");
  const html = `<!doctype html><meta charset="utf-8"><link rel="icon" href="data:,"><style>${style}</style>
    <canvas></canvas><script type="module" src="script.js"></script>`;
  return ({ url }, response, next) => {
    if (url === "/") response.writeHead(200, { "Content-Type": "text/html" }).end(html);
    else if (url === "/script.js") response.writeHead(200, { "Content-Type": "text/javascript" }).end(script);
    else next();
  };
}
