import { AudioService, BundleName } from "#data";
import { type Kind, Label, Sprite } from "#engine";
import { Context, logger, preloadScreen, ResUtil, type UIKey, ViewKeys } from "#framework";

const log = logger("BattleAssets");

/** What any fight may come to show, whoever takes part: effects, drops and skills with their icons, numbers. */
const FOLDERS: readonly (readonly [bundle: string, folder: string, kind: Kind])[] = [
  [BundleName.Battle, "prefab", "prefab"],
  [BundleName.Battle, "prefab/effects/dropEffect", "clip"],
  [BundleName.Battle, "", "font"],
  [BundleName.Common, "prefab", "prefab"],
  [BundleName.Common, "icon/res", "spriteFrame"],
  [BundleName.Common, "icon/item", "spriteFrame"],
  [BundleName.Common, "icon/equip", "spriteFrame"],
  [BundleName.Common, "icon/gem", "spriteFrame"],
  [BundleName.Common, "icon/rune", "spriteFrame"],
  [BundleName.Common, "icon/skill", "spriteFrame"],
];

/** They open while the battle is in view. */
const FIGHT_SCREENS = [ViewKeys.PlayCtrlView, ViewKeys.StageExtraMonsterView];
const DIGITS = "0123456789";

/**
 * Loads behind the transition what would otherwise be fetched and decoded at its first use, and so come late or cost a
 * frame. Never fails: whatever is missing is asked for again when it is needed.
 */
export async function preloadBattleAssets(): Promise<void> {
  const warn = (error: unknown) => log.warn("预加载战斗资源失败:", error);
  // Sounds are decoded when there is time for it; the fight does not wait for them.
  Context.requireService(AudioService).preloadSfx().catch(warn);
  const loads: Promise<unknown>[] = FOLDERS.map(async ([bundle, folder, kind]) =>
    (await ResUtil.loadBundle(bundle)).loadFolder(folder, kind),
  );
  loads.push(...FIGHT_SCREENS.map(preloadFightScreen), preloadScreen(ViewKeys.BattleResultView));
  await Promise.all(loads.map((load) => load.catch(warn)));
}

/** Its glyphs and pictures too are on the GPU afterwards. */
async function preloadFightScreen({ bundle, path }: UIKey): Promise<void> {
  const screen = (await ResUtil.loadBundleRes(bundle, path, "prefab")).create();
  for (const label of screen.findComponents(Label)) label.preloadGlyphs(label.font === "count" ? DIGITS : label.text);
  for (const { frame } of screen.findComponents(Sprite)) frame?.texture.makeResident();
  screen.destroy();
}
