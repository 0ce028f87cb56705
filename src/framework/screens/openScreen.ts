import { assets } from "#engine";
import { Context } from "../Context";
import type { ParamArgs, UIKey } from "./UIKey";
import type { ViewBase } from "./ViewBase";
import { ViewService } from "./ViewService";

/** Opens a screen. Callers need not wait: a failure reaches the global error capture. */
export async function openScreen<Param>(
  key: UIKey<Param>,
  ...param: ParamArgs<NoInfer<Param>>
): Promise<ViewBase | null> {
  return Context.getService(ViewService)?.openUI(key, ...param) ?? null;
}

export function closeScreen(key: UIKey): void {
  Context.getService(ViewService)?.closeUI(key);
}

/** Loads what a screen needs, so that it opens at once. A failure shows when it opens. */
export async function preloadScreen({ bundle, path }: UIKey): Promise<void> {
  try {
    await (await assets.loadBundle(bundle)).load(path, "prefab");
  } catch {
    // Whoever opens it tries again.
  }
}
