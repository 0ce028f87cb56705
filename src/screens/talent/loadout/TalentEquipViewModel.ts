/*
 * Turns the model's best skills into cells for the list, each with its own tap and long press. The
 * chosen tab is the one piece of state kept here. The list is computed anew on each read, so a tab
 * switch shows once the list is read again.
 */
import { LoadoutAction, type SkillRow } from "#data";
import { BindModel, openScreen, ViewKeys, ViewModelBase } from "#framework";
import { isActiveSkill } from "../skills";
import type { TalentSkillItemData } from "./SkillItem";
import { TalentEquipModel } from "./TalentEquipModel";

/** The tabs in the order of their toggles. */
export enum SkillTab {
  Active = 0,
  Passive = 1,
}

const MIN_CELLS = 6;

@BindModel(TalentEquipModel)
export class TalentEquipViewModel extends ViewModelBase<TalentEquipModel> {
  private currentTab = SkillTab.Active;

  switchTab(tab: SkillTab): void {
    this.currentTab = tab;
  }

  /** The skills of the current tab, then fillers. */
  get skillBagList(): TalentSkillItemData[] {
    const wantsActive = this.currentTab === SkillTab.Active;
    const skills = this.model.bestSkills.filter((skill) => isActiveSkill(skill) === wantsActive);
    // Array.from takes a negative length as 0: two skills get four fillers, eight get none.
    const fillers = Array.from({ length: MIN_CELLS - skills.length }, () => ({ cfg: null, isEquip: false }));
    return [...skills.map((skill) => this.cellOf(skill)), ...fillers];
  }

  private cellOf(cfg: SkillRow): TalentSkillItemData {
    const isEquip = this.model.isCarried(cfg);
    return {
      cfg,
      isEquip,
      // The tap acts on the state read when the cell was built, so the list must be rebuilt after
      // the loadout changes.
      onClickDetail: () => this.model.equipOrTakeOffSkill(cfg, isEquip ? LoadoutAction.Unload : LoadoutAction.Load),
      onLongPressDetail: () => openScreen(ViewKeys.SkillDesView, { skillId: cfg.id }),
    };
  }
}
