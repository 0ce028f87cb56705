import { build, type InlineConfig, type Plugin } from "vite";
import { MAIN_SCRIPT } from "#startup/update/packages";
import { ROOT } from "../assets/paths";
import type { Settings } from "./settings";

export interface ScriptOptions {
  settings: Settings;
  plugins?: Plugin[];
}

/** Empties modules that are imported on demand and never asked for: in a script of one file they only add weight. */
const without = (modules: RegExp): Plugin => ({
  name: "without",
  enforce: "pre",
  load: (id) => (modules.test(id) ? "export {};" : null),
});

/** The game drives PixiJS by itself. */
const PIXI_ENVIRONMENTS = /\/pixi\.js\/.*\/(browserAll|webworkerAll)\.mjs$/;
/** Only the native application checks updates. */
const SIGNATURES = /\/@noble\/curves\/ed25519\.js$/;

/** While developing the page starts with the game itself. */
const bootFirst: Plugin = {
  name: "boot-first",
  transformIndexHtml: {
    order: "pre",
    handler: (html) => html.replace("/src/main.ts", "/src/boot.ts"),
  },
};

/** The shipped script is fetched beside the boot script: in a browser it is always the one that runs. */
const preloadGame: Plugin = {
  name: "preload-game",
  transformIndexHtml: () => [{ tag: "link", attrs: { rel: "modulepreload", href: MAIN_SCRIPT }, injectTo: "head" }],
};

/** `index.html`, the boot script and the game's script. */
export async function buildPageScripts(outDir: string, options: ScriptOptions): Promise<void> {
  await run({ outDir, modulePreload: false }, { ...options, plugins: [bootFirst, preloadGame] });
  await buildMainScript("src/main.ts", "es", outDir, options);
}

/** A runtime imports no modules. */
export function buildMiniGameScript(outDir: string, options: ScriptOptions): Promise<void> {
  const plugins = [without(SIGNATURES), ...(options.plugins ?? [])];
  return buildMainScript("src/miniGame.ts", "iife", outDir, { ...options, plugins });
}

function buildMainScript(input: string, format: "es" | "iife", outDir: string, options: ScriptOptions): Promise<void> {
  const output = { format, entryFileNames: MAIN_SCRIPT, codeSplitting: false, strict: true };
  // Vite's helper for chunks names `import.meta`, in a branch that a script of one file never takes.
  const checks = { emptyImportMeta: false };
  const target = format === "es" ? "es2022" : "es2020";
  return run({ outDir, target, modulePreload: false, rolldownOptions: { input, output, checks } }, options);
}

async function run(options: InlineConfig["build"], { settings, plugins = [] }: ScriptOptions): Promise<void> {
  const inScript = Object.entries(settings).filter(([name]) => name.startsWith("VITE_"));
  await build({
    root: ROOT,
    mode: "production",
    logLevel: "warn",
    define: Object.fromEntries(inScript.map(([name, value]) => [`import.meta.env.${name}`, JSON.stringify(value)])),
    plugins: [without(PIXI_ENVIRONMENTS), ...plugins],
    build: { ...options, emptyOutDir: false },
  });
}
