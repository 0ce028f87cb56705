import { readFile } from "node:fs/promises";
import { resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { Worker } from "node:worker_threads";
import { build, type Plugin } from "esbuild";
import { pathFrom, ROOT } from "./paths";

export interface BundledModule {
  /** A file that a worker can run, or null when the module does not even build. */
  file: string | null;
  /** Every source file that went into it, relative to the project. */
  inputs: string[];
  error?: string;
}

/**
 * Bundles pieces of source text, each into a file of its own, so that workers run them without any loader and a watching
 * build sees every change. One broken module does not keep the others from being made.
 */
export async function bundleModules(sources: Map<string, string>, folder: string): Promise<Map<string, BundledModule>> {
  if (sources.size === 0) return new Map();
  try {
    return await bundle(sources, folder);
  } catch (error) {
    if (sources.size === 1) {
      const [name] = sources.keys();
      return new Map([[name, { file: null, inputs: inputsOf(error), error: describe(error) }]]);
    }
    const single = [...sources].map((source) => bundleModules(new Map([source]), folder));
    return new Map((await Promise.all(single)).flatMap((modules) => [...modules]));
  }
}

async function bundle(sources: Map<string, string>, folder: string): Promise<Map<string, BundledModule>> {
  const names = [...sources.keys()];
  const { metafile } = await build({
    entryPoints: names.map((name, at) => ({ in: `source:${name}`, out: fileName(name) ?? String(at) })),
    absWorkingDir: ROOT,
    outdir: folder,
    outExtension: { ".js": ".mjs" },
    bundle: true,
    format: "esm",
    platform: "node",
    target: "node20",
    metafile: true,
    logLevel: "silent",
    plugins: [textSources(sources), ownPlace],
  });
  const modules = new Map<string, BundledModule>();
  for (const [file, output] of Object.entries(metafile.outputs)) {
    const name = output.entryPoint?.replace(/^source:source:/, "").replace(/^source:/, "");
    if (name === undefined || !sources.has(name)) continue;
    const inputs = Object.keys(output.inputs).filter((input) => !input.startsWith("source:"));
    modules.set(name, { file: resolve(ROOT, file), inputs });
  }
  return modules;
}

const fileName = (name: string) => name.replace(/[^\w.-]+/g, "_");

function textSources(sources: Map<string, string>): Plugin {
  return {
    name: "text-sources",
    setup(build) {
      build.onResolve({ filter: /^source:/ }, ({ path }) => ({ path: path.slice(7), namespace: "source" }));
      build.onLoad({ filter: /.*/, namespace: "source" }, ({ path }) => ({
        contents: sources.get(path)!,
        loader: "ts",
        resolveDir: ROOT,
      }));
      // Packages stay where they are; only what the compiler settings name as "#..." is the project's own.
      build.onResolve({ filter: /^[^./#]/ }, ({ path, kind }) =>
        kind === "entry-point" || path.startsWith("source:") ? undefined : { path, external: true },
      );
    },
  };
}

/** Modules that read files beside them must find them although they run from the bundle. */
const ownPlace: Plugin = {
  name: "own-place",
  setup(build) {
    build.onLoad({ filter: /[\\/](assets|tools)[\\/].*\.tsx?$/ }, async ({ path }) => {
      const contents = await readFile(path, "utf8");
      if (!contents.includes("import.meta.url")) return undefined;
      const url = JSON.stringify(pathToFileURL(path).href);
      return { contents: contents.replaceAll("import.meta.url", url), loader: path.endsWith("x") ? "tsx" : "ts" };
    });
  },
};

interface BuildFailure {
  errors?: { text: string; location: { file: string; line: number } | null }[];
}

function describe(error: unknown): string {
  const [first] = (error as BuildFailure).errors ?? [];
  if (!first) return String(error);
  return first.location ? `${first.location.file}:${first.location.line}: ${first.text}` : first.text;
}

function inputsOf(error: unknown): string[] {
  const places = ((error as BuildFailure).errors ?? []).flatMap(({ location }) => (location ? [location.file] : []));
  return [...new Set(places)].map((file) => pathFrom(ROOT, resolve(ROOT, file)));
}

/** Runs a bundled module in a thread of its own and gives what it posts. */
export function runModule<Result>(file: string): Promise<Result> {
  return new Promise((done, fail) => {
    const worker = new Worker(file);
    worker.once("message", (result: Result) => {
      done(result);
      void worker.terminate();
    });
    worker.once("error", fail);
    worker.once("exit", () => fail(new Error(`${file} ended without a result`)));
  });
}
