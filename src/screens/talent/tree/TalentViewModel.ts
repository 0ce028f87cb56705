import type { TalentRow } from "#data";
import { BindModel, openScreen, ViewKeys, ViewModelBase } from "#framework";
import { TalentModel } from "./TalentModel";

@BindModel(TalentModel)
export class TalentViewModel extends ViewModelBase<TalentModel> {
  /** The height in the tree at which the screen opens: that of the highest active talent, else of the root. */
  get openingY(): number {
    const { talentList } = this.model;
    const active = talentList.filter(({ unlocked }) => unlocked);
    return Math.max(...(active.length > 0 ? active : talentList.slice(0, 1)).map(({ cfg }) => cfg.pos.PosY));
  }

  /** The attribute talents have no skill to describe. */
  openDetails({ id, skill_id }: TalentRow): void {
    if (skill_id) openScreen(ViewKeys.SkillDesView, { skillId: skill_id, talentId: id });
  }
}
