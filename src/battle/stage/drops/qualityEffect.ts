import { BundleName, getRewardKind, RewardKind, TableReaderService } from "#data";
import type { Clip } from "#engine";
import { Context, logger, ResUtil } from "#framework";

const log = logger("DropItemSpawner");

/** The kinds of reward whose row names a quality; equipment and runes get theirs from the server. */
const QUALITY_TABLES: Partial<Record<RewardKind, "base_resource" | "base_item" | "base_gem" | "base_relics">> = {
  [RewardKind.Resource]: "base_resource",
  [RewardKind.Item]: "base_item",
  [RewardKind.Gem]: "base_gem",
  [RewardKind.Relics]: "base_relics",
};

/** By effect name. A failure stays, so that it is logged once. */
const clips = new Map<string, Promise<Clip | null>>();

/** The glow behind a drop, or null when its quality has none. Never rejects. */
export async function loadQualityEffect(baseId: number, sentQuality = 0): Promise<Clip | null> {
  const quality = sentQuality > 0 ? sentQuality : await readQuality(baseId);
  const effect = quality > 0 ? await readEffectName(quality) : "";
  if (!effect) return null;
  if (!clips.has(effect)) clips.set(effect, loadClip(effect));
  return clips.get(effect) ?? null;
}

async function readQuality(baseId: number): Promise<number> {
  const table = QUALITY_TABLES[getRewardKind(baseId)];
  if (!table) return 0;
  try {
    return (await Context.requireService(TableReaderService).readOne(table, "id", baseId))?.quality ?? 0;
  } catch (error) {
    log.warn("读取奖励品质失败:", `baseId=${baseId}`, error);
    return 0;
  }
}

async function readEffectName(quality: number): Promise<string> {
  try {
    const row = await Context.requireService(TableReaderService).readOne("base_equip_quality", "id", quality);
    return row?.effect?.trim() ?? "";
  } catch (error) {
    log.warn("读取品质特效配置失败:", `quality=${quality}`, error);
    return "";
  }
}

async function loadClip(effect: string): Promise<Clip | null> {
  try {
    return await ResUtil.loadBundleRes(BundleName.Battle, `prefab/effects/dropEffect/${effect}/animation`, "clip");
  } catch (error) {
    log.warn("加载掉落品质特效失败:", `effect=${effect}`, error);
    return null;
  }
}
