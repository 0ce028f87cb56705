/*
 * Reads the table rows of a skill and of a talent that grants it, and tells from the player's data
 * whether a skill is carried.
 */
import { PlayerPrefService, type SkillRow, TableReaderService, type TalentRow } from "#data";
import { Context, ModelBase } from "#framework";
import { TalentRequests } from "../TalentRequests";

export class SkillDesModel extends ModelBase {
  readonly requests = new TalentRequests();

  readSkillCfg(skillId: number): Promise<SkillRow | null> {
    return Context.requireService(TableReaderService).readOne("base_skill", "id", skillId);
  }

  /** The talent with this id, or without one the first that grants the skill. */
  readTalentCfg(skillId: number, talentId: number): Promise<TalentRow | null> {
    const tables = Context.requireService(TableReaderService);
    // An id of 0 counts as none and selects the lookup by skill.
    return talentId
      ? tables.readOne("base_talent", "id", talentId)
      : tables.readOne("base_talent", "skill_id", skillId);
  }

  isCarried(skillId: number): boolean {
    // Without a player model nothing counts as carried.
    return Context.requireService(PlayerPrefService).playerModel?.talentSkillList.includes(skillId) ?? false;
  }
}
