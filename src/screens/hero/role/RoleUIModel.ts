import { ModelBase } from "#framework";

/** The tabs in the order of their toggles. */
export enum RoleUITab {
  Equip = 0,
  Relics = 1,
  Rune = 2,
}

export class RoleUIModel extends ModelBase {
  currentTab = RoleUITab.Equip;

  switchTab(tab: RoleUITab): void {
    this.currentTab = tab;
  }
}
