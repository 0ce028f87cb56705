import { FuncOpenId } from "#data";
import { type UIKey, ViewKeys } from "#framework";

/** The tabs in the order of the bar. */
export enum MainUITab {
  Shop = 0,
  Hero = 1,
  Fight = 2,
  Gem = 3,
  Talent = 4,
}

interface Page {
  key: UIKey;
  /** The feature that has to be open first. */
  feature?: FuncOpenId;
}

export const PAGES: { readonly [tab in MainUITab]?: Page } = {
  [MainUITab.Shop]: { key: ViewKeys.GemShopView, feature: FuncOpenId.Shop },
  [MainUITab.Hero]: { key: ViewKeys.RoleUIView },
  [MainUITab.Fight]: { key: ViewKeys.FightUIView },
  [MainUITab.Gem]: { key: ViewKeys.GemUIView, feature: FuncOpenId.Gem },
  [MainUITab.Talent]: { key: ViewKeys.TalentView, feature: FuncOpenId.Talent },
};
