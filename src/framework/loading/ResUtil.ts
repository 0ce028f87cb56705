import { type AssetOf, assets, type Bundle, type Kind } from "#engine";

/** Loads bundles and what is in them. Keeps nothing and logs nothing: the engine shares what it has loaded. */
export class ResUtil {
  static loadBundle(name: string): Promise<Bundle> {
    return assets.loadBundle(name);
  }

  /** @param resName path inside the bundle, without extension */
  static async loadBundleRes<K extends Kind>(bundleName: string, resName: string, kind: K): Promise<AssetOf<K>> {
    const bundle = await ResUtil.loadBundle(bundleName);
    return bundle.load(resName, kind);
  }

  /** From the bundle "resources", which is there from the start. */
  static async loadResource<K extends Kind>(name: string, kind: K): Promise<AssetOf<K>> {
    const bundle = assets.bundle("resources") ?? (await ResUtil.loadBundle("resources"));
    return bundle.load(name, kind);
  }
}
