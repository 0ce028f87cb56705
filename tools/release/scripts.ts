import { build, type InlineConfig, type Plugin } from "vite";
import { MAIN_SCRIPT } from "#startup/update/packages";
import { ROOT } from "../assets/paths";
import type { Settings } from "./settings";

export interface ScriptOptions {
  settings: Settings;
  plugins?: Plugin[];
}

/** The game drives PixiJS by itself and never loads these; in a script of one file they would only add weight. */
const noPixiEnvironments: Plugin = {
  name: "no-pixi-environments",
  enforce: "pre",
  load: (id) => (/\/pixi\.js\/.*\/(browserAll|webworkerAll)\.mjs$/.test(id) ? "" : null),
};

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
  return buildMainScript("src/miniGame.ts", "iife", outDir, options);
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
    plugins: [noPixiEnvironments, ...plugins],
    build: { ...options, emptyOutDir: false },
  });
}
