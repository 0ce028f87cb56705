import { BundleName } from "#data";
import type { Sprite } from "#engine";
import { loadPicture, type RedDot, RedDotType } from "#framework";

/** Shows a picture that `base_dungeon` names; without a name the sprite is cleared. */
export const loadDungeonPicture = (sprite: Sprite, name: string | undefined, onFailure?: "clear" | "keep") =>
  loadPicture(sprite, BundleName.UI, name && `Dungeon/texture/${name}/spriteFrame`, onFailure);

/** Makes a badge follow one dungeon only, or none. */
export function bindDungeonBadge(badge: RedDot, type: number | undefined): void {
  badge.types = type === undefined ? [] : [RedDotType.Dungeon + type];
  badge.refresh();
}
