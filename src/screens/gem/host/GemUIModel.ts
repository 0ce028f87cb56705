import { ModelBase } from "#framework";

/** In the order of the toggles. */
export enum GemUITab {
  Composite = 0,
  Inlay = 1,
}

export class GemUIModel extends ModelBase {
  currentTab = GemUITab.Composite;

  switchTab(tab: GemUITab): void {
    this.currentTab = tab;
  }
}
