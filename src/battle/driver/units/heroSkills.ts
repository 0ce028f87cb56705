import { normalizeSkillIdList, preloadSkillAssets, resolveNormalAttackSkillIdSync } from "#battle/stage";
import { logger } from "#framework";

const log = logger("CombatUnitFactory");

/** The unit's skills, by default the hero's own, with the hero's basic attack in front when they hold none. */
export async function resolveSkillListWithBasic(
  skillIds: readonly number[] = [],
  heroSkillIds: readonly number[] = [],
): Promise<number[]> {
  const skills = normalizeSkillIdList(skillIds.length > 0 ? skillIds : heroSkillIds);
  await preloadSkillAssets([...skills, ...heroSkillIds], (id, error) =>
    log.warn("预加载玩家技能资源失败:", `id=${id}`, error),
  );
  if (resolveNormalAttackSkillIdSync(skills)) return skills;
  const basicSkillId = resolveNormalAttackSkillIdSync(heroSkillIds);
  return basicSkillId ? [basicSkillId, ...skills] : skills;
}
