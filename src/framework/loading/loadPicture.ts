import type { Sprite } from "#engine";
import { logger } from "../logging/logger";
import { LatestOnly } from "./LatestOnly";
import { ResUtil } from "./ResUtil";

const log = logger("loadPicture");
const loads = new WeakMap<Sprite, LatestOnly>();

/**
 * Loads a picture into a sprite. The last call for a sprite wins, and a destroyed sprite is left alone. Never rejects.
 *
 * @param path inside the bundle; null or "" clears the sprite at once
 * @param onFailure whether the earlier picture stays when this one can't be loaded
 */
export async function loadPicture(
  sprite: Sprite,
  bundle: string,
  path: string | null | undefined,
  onFailure: "clear" | "keep" = "clear",
): Promise<void> {
  const loading = loads.get(sprite) ?? new LatestOnly(sprite);
  loads.set(sprite, loading);
  const isLatest = loading.begin();
  try {
    const frame = path ? await ResUtil.loadBundleRes(bundle, path, "spriteFrame") : null;
    if (isLatest()) sprite.frame = frame;
  } catch (error) {
    log.warn(`加载图片失败: ${path}`, error);
    if (isLatest() && onFailure === "clear") sprite.frame = null;
  }
}
