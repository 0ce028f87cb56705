import type { SkillData } from "#battle/world";
import { parseSkillRow } from "./parseSkillRow";
import { RowCache } from "./RowCache";
import { SkillBuffConfigManager } from "./SkillBuffConfigManager";
import { readNumber } from "./tableValues";

/** The skills of `base_skill`, each read once for the whole run. A skill is cached only after its buffs are. */
export class SkillConfigManager {
  static readonly instance = new SkillConfigManager();

  private readonly rows = new RowCache("base_skill", "SkillConfigManager", async (row) => {
    const skill = parseSkillRow(row);
    await SkillBuffConfigManager.instance.preloadBuffs(skill.buffData.map((buff) => readNumber(buff.id)));
    return skill;
  });

  getSkillData(skillId: number): Promise<SkillData | null> {
    return this.rows.get(skillId);
  }

  /** Hot. Never starts a load. */
  getSkillDataSync(skillId: number): SkillData | null {
    return this.rows.getSync(skillId);
  }

  preloadSkill(skillId: number): void {
    this.rows.preload(skillId);
  }

  /** Hot. For the frame loop: the cached skill, or null after starting its load for a later frame. */
  getOrPreload(skillId: number): SkillData | null {
    const skill = this.rows.getSync(skillId);
    if (!skill) this.rows.preload(skillId);
    return skill;
  }

  clearCache(): void {
    this.rows.clear();
    SkillBuffConfigManager.instance.clearCache();
  }
}
