import { RowCache } from "./RowCache";
import { parseBuffRow, type SkillBuffData } from "./SkillBuffData";

/** The buffs of `base_skill_buff`, each read once for the whole run. */
export class SkillBuffConfigManager {
  static readonly instance = new SkillBuffConfigManager();

  private readonly rows = new RowCache("base_skill_buff", "SkillBuffConfigManager", parseBuffRow);

  getBuffData(buffId: number): Promise<SkillBuffData | null> {
    return this.rows.get(buffId);
  }

  /** Hot. Never starts a load. */
  getBuffDataSync(buffId: number): SkillBuffData | null {
    return this.rows.getSync(buffId);
  }

  preloadBuff(buffId: number): void {
    this.rows.preload(buffId);
  }

  async preloadBuffs(buffIds: readonly number[]): Promise<void> {
    await Promise.all(buffIds.map((id) => this.rows.get(id)));
  }

  clearCache(): void {
    this.rows.clear();
  }
}
