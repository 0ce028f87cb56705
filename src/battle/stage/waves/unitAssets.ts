import { SkillConfigManager, skillEffectPath } from "#battle/combat";
import { EffectNodePool, SkillTrigger } from "#battle/world";

// What monsters and heroes share when they are put together.

/** The ids above 0, each once, in their first order. */
export function normalizeSkillIdList(skillIds: readonly number[]): number[] {
  return [...new Set(skillIds)].filter((id) => id > 0);
}

/** Loads the rows and effect prefabs of skills, so that no first cast has to wait. One that fails stops no other. */
export async function preloadSkillAssets(
  skillIds: readonly number[],
  onFailure: (skillId: number, error: unknown) => void,
): Promise<void> {
  const preload = async (id: number) => {
    const effect = (await SkillConfigManager.instance.getSkillData(id))?.effectPrefab;
    if (effect) await EffectNodePool.getInstance().preload(skillEffectPath(effect));
  };
  const ids = normalizeSkillIdList(skillIds);
  await Promise.all(ids.map((id) => preload(id).catch((error) => onFailure(id, error))));
}

/** The first basic attack among the skills that are loaded; 0 when there is none. */
export function resolveNormalAttackSkillIdSync(skillIds: readonly number[]): number {
  return (
    skillIds.find((id) => SkillConfigManager.instance.getSkillDataSync(id)?.triggerType === SkillTrigger.Basic) ?? 0
  );
}

/** Tables write "0" for no sound. */
export function normalizeSoundName(value = ""): string {
  const name = value.trim();
  return name === "0" ? "" : name;
}
