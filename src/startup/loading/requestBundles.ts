import { BundleName } from "#data";
import { assets } from "#engine";

/** Requests all bundles at once. `LoadingModel` then waits for one after the other, and reports what fails. */
export function requestBundles(): void {
  for (const name of Object.values(BundleName)) assets.loadBundle(name).catch(() => {});
}
