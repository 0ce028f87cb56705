import { BundleName } from "#data";
import type { SpriteFrame } from "#engine";
import { ResUtil } from "#framework";

/** Paths of the nodes of a unit, from its root. The two labels are optional. */
export const UnitNodePath = {
  spine: "spine",
  barGroup: "bg",
  bar: "bg/bar",
  value: "bg/value",
  /** Below the bar group. */
  name: "name",
} as const;

/** The resting scale of a unit's `spine` node. */
export const UNIT_SPINE_SCALE = 0.4;

export const PLAYER_BAR_SPRITE = "ui/pb_xuetiao_a1";
export const DEFAULT_ENEMY_BAR_SPRITE = "ui/pb_xuetiao_b1";

/** Null when it cannot be loaded: bars then keep the frame they have. */
export function loadBarFrame(path: string): Promise<SpriteFrame | null> {
  return ResUtil.loadBundleRes(BundleName.Battle, path, "spriteFrame").catch(() => null);
}
