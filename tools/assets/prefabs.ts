import type { NodeFile } from "#engine/assets/Prefab";
import type { Cache } from "./cache";
import { type BundledModule, bundleModules, runModule } from "./modules";
import type { Source } from "./sources";

export interface MadePrefabs {
  trees: Record<string, NodeFile>;
  /** What is wrong, by address. The prefab keeps its last good tree then. */
  errors: Record<string, string>;
}

const addressOf = ({ bundle, path }: { bundle: string; path: string }) => `${bundle}:${path}`;

/** Compiles all prefabs in one go, because they share almost everything that they import. */
export async function makePrefabs(sources: Source[], cache: Cache, folder: string): Promise<MadePrefabs> {
  if (sources.length === 0) return { trees: {}, errors: {} };
  const { trees: last = {}, errors = {} } = cache.last<MadePrefabs>("prefabs") ?? {};
  // A failed build may be mended by a file that it could not name, such as a module that was missing.
  const attempt = Object.keys(errors).length > 0 ? Date.now() : "";
  return cache.step("prefabs", sources.map(addressOf).join() + attempt, async () => {
    const { module, broken, inputs } = await bundleAll(sources, folder);
    const made: MadePrefabs = module?.file ? await runModule(module.file) : { trees: {}, errors: {} };
    Object.assign(made.errors, broken);
    for (const address in made.errors) if (last[address]) made.trees[address] = last[address];
    return { files: [...sources.map(({ file }) => file), ...inputs], result: made };
  });
}

/** When one prefab does not build, the others are bundled without it. */
async function bundleAll(sources: Source[], folder: string) {
  const whole = await bundleOne(sources, folder);
  if (whole.file) return { module: whole, broken: {}, inputs: whole.inputs };

  const single = await bundleModules(new Map(sources.map((source) => [addressOf(source), program([source])])), folder);
  const modules = [...single.values()];
  const broken = Object.fromEntries([...single].flatMap(([address, { error }]) => (error ? [[address, error]] : [])));
  const good = sources.filter((source) => single.get(addressOf(source))?.file);
  const module = good.length > 0 ? await bundleOne(good, folder) : null;
  return { module, broken, inputs: new Set(modules.flatMap(({ inputs }) => inputs)) };
}

async function bundleOne(sources: Source[], folder: string): Promise<BundledModule> {
  return (await bundleModules(new Map([["prefabs", program(sources)]]), folder)).get("prefabs")!;
}

/** Importing each prefab on its own keeps an error at its place. */
function program(sources: Source[]): string {
  const imports = sources.map((source) => `${JSON.stringify(addressOf(source))}: () => import("./${source.file}")`);
  return `
    import { postPrefabs } from "./tools/assets/prefab/post";
    void postPrefabs({ ${imports.join(",\n")} });`;
}
