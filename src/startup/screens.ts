import { assets } from "../engine";
import { Context, LoggerService, type UIKey, ViewService } from "../framework";

/**
 * Opens a screen without waiting for it. One that this build does not have is a line in the log; every other failure
 * reaches the global error capture.
 */
export function openScreen(key: UIKey, param?: object): void {
  Context.getService(ViewService)
    ?.openUI(key, param)
    .catch((error: Error) => {
      if (!isMissing(error)) throw error;
      Context.getService(LoggerService)?.info("Screens", "没有这个界面:", key.path);
    });
}

/** Loads what a screen needs, so that it opens at once. A failure shows when it opens. */
export async function prepareScreen({ bundle, path }: UIKey): Promise<void> {
  try {
    await (await assets.loadBundle(bundle)).load(path, "prefab");
  } catch {
    // Whoever opens it tries again.
  }
}

export function closeScreen(key: UIKey): void {
  Context.getService(ViewService)?.closeUI(key);
}

/** A prefab that is not in its bundle has no cause beyond that; one that breaks while it loads has. */
function isMissing({ cause }: Error): boolean {
  return cause instanceof Error && cause.cause === undefined;
}
