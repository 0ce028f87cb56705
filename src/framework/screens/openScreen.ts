import { assets } from "#engine";
import { Context } from "../Context";
import { logger } from "../logger";
import { toast } from "../toast/toast";
import type { ParamArgs, UIKey } from "./UIKey";
import type { ViewBase } from "./ViewBase";
import { ViewService } from "./ViewService";

const log = logger("openScreen");

/**
 * Opens a screen, or tells the player that it is still to come. Callers need not wait: a failure reaches the global
 * error capture.
 */
export async function openScreen<Param>(
  key: UIKey<Param>,
  ...param: ParamArgs<NoInfer<Param>>
): Promise<ViewBase | null> {
  const screens = Context.getService(ViewService);
  return !screens || isToCome(key) ? null : screens.openUI(key, ...param);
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

/** True, and told to the player, when this build does not have the screen. */
export function isToCome({ bundle, path }: UIKey): boolean {
  if (assets.bundle(bundle)?.has(path, "prefab") ?? true) return false;
  log.info("没有这个界面:", path);
  toast("敬请期待");
  return true;
}
