/*
 * Resolves the popup's parameter to a skill and a talent, and turns both rows into what the popup
 * draws. The skill is read first, since an unknown one ends the load with a warning and the shared
 * empty result. The talent then decides whether there is an action: none for one that is active or
 * whose skill is carried.
 */
import type { TalentRow } from "#data";
import { BindModel, ViewModelBase } from "#framework";
import { isActiveSkill } from "../skills";
import { talentStateOf } from "../talentState";
import { SkillDesModel } from "./SkillDesModel";

/** Each id under the first of its names that is present. A bare number stands for the skill. */
export interface SkillDesParam {
  skillId?: number;
  id?: number;
  skill_id?: number;
  talentId?: number;
  talent_id?: number;
}

/** What the popup's button activates. */
export interface TalentActionData {
  talent: TalentRow;
  awaitsAdvert: boolean;
  costText: string;
}

export interface SkillDesData {
  icon: string;
  name: string;
  type: string;
  desc: string;
  /** Null when there is nothing to activate. */
  talentAction: TalentActionData | null;
}

const NO_SKILL: SkillDesData = { icon: "", name: "", type: "", desc: "", talentAction: null };

@BindModel(SkillDesModel)
export class SkillDesViewModel extends ViewModelBase<SkillDesModel> {
  /** Empty texts for an unknown skill. */
  async loadSkillDes(param: SkillDesParam | number): Promise<SkillDesData> {
    const ids: SkillDesParam = typeof param === "number" ? { skillId: param } : param;
    // Only null and undefined fall through to the next name, so { skillId: 0, id: 100201 } gives 0
    // and ends as no skill.
    const skillId = Number(ids.skillId ?? ids.id ?? ids.skill_id ?? 0);
    if (!skillId) {
      this.logWarn("SkillDesView", "打开技能详情界面时未传入有效技能 id");
      return NO_SKILL;
    }
    const skill = await this.model.readSkillCfg(skillId);
    if (!skill) {
      this.logWarn("SkillDesViewModel", `base_skill 中未找到技能配置: id=${skillId}`);
      return NO_SKILL;
    }
    // Without a talent id the 0 makes the model search by skill.
    const talent = await this.model.readTalentCfg(skillId, Number(ids.talentId ?? ids.talent_id ?? 0));
    const { icon, name, desc } = skill;
    const type = isActiveSkill(skill) ? "主动技能" : "被动技能";
    return { icon, name, type, desc, talentAction: talent && this.actionFor(talent) };
  }

  private actionFor(talent: TalentRow): TalentActionData | null {
    const { unlocked, awaitsAdvert } = talentStateOf(talent);
    // Carried is asked for the talent's own skill, which can differ from the one shown.
    if (unlocked || this.model.isCarried(talent.skill_id)) return null;
    return { talent, awaitsAdvert, costText: `天赋点*${talent.cost}` };
  }
}
