import { ModelBase } from "#framework";

/** In the order of the toggles. */
export enum RuneUITab {
  Bag = 0,
  Compose = 1,
  Strengthen = 2,
}

export class RuneUIModel extends ModelBase {
  currentTab = RuneUITab.Bag;

  switchTab(tab: RuneUITab): void {
    this.currentTab = tab;
  }
}
