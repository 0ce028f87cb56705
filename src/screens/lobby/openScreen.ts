import {
  Context,
  GameUtil,
  LoggerService,
  ResUtil,
  ToastService,
  type UIKey,
  type ViewBase,
  ViewService,
} from "../../framework";

/** Opens the screen, or tells the player that it is still to come. */
export async function openScreen(key: UIKey, param?: object): Promise<ViewBase | null> {
  if (await isToCome(key)) return null;
  return Context.getService(ViewService)?.openUI(key, param) ?? null;
}

export function closeScreen(key: UIKey): void {
  Context.getService(ViewService)?.closeUI(key);
}

/** True, and told to the player, when this build does not have the screen. */
export async function isToCome(key: UIKey): Promise<boolean> {
  let isMissing = false;
  // What a bundle does not have is refused at once; everything else begins to load.
  ResUtil.loadBundleRes(key.bundle, key.path, "prefab").catch((error: Error) => {
    isMissing = error.cause === undefined;
  });
  await GameUtil.waitAFrame();
  if (!isMissing) return false;
  Context.getService(LoggerService)?.info("openScreen", "没有这个界面:", key.path);
  Context.getService(ToastService)?.showToast({ message: "敬请期待" });
  return true;
}
