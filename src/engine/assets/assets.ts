import { sceneSource } from "../scenes";
import { assetHost } from "./AssetHost";
import { Bundle } from "./Bundle";
import type { IndexEntry } from "./kinds";
import { LoadCache } from "./LoadCache";

let loaded = new Map<string, Bundle>();
let loading = new LoadCache();

/** The bundles, by name. A loaded one stays. */
export const assets = {
  /** Null until it has been loaded. */
  bundle(name: string): Bundle | null {
    return loaded.get(name) ?? null;
  },

  loadBundle(name: string): Promise<Bundle> {
    return loading.get(name, async () => {
      const index = (await assetHost().json(`${name}/index.json`)) as Record<string, IndexEntry>;
      const bundle = new Bundle(name, index, (other) => assets.loadBundle(other));
      loaded.set(name, bundle);
      return bundle;
    });
  },

  /** After an update the next `loadBundle` reads the new files. What has been loaded before stays in use. */
  forgetBundle(name: string): void {
    loaded.delete(name);
    loading.forget(name);
  },

  /** Forgets all bundles, for a restart of the application. */
  clear(): void {
    loaded = new Map();
    loading = new LoadCache();
  },
};

/** The bundles that the application starts with. */
export function loadFirstBundles(): Promise<[resources: Bundle, main: Bundle]> {
  return Promise.all([assets.loadBundle("resources"), assets.loadBundle("main")]);
}

sceneSource.create = async (name) => {
  const [, main] = await loadFirstBundles();
  return (await main.load(name, "prefab")).create();
};
