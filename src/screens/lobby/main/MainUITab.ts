/*
 * Names the main screen's tabs by index and lists the page behind each.
 */
import { FuncOpenId } from "#data";
import { type TabPage, ViewKeys } from "#framework";

/** The tabs in the order of the bar. */
export enum MainUITab {
  Shop = 0,
  Hero = 1,
  Fight = 2,
  Gem = 3,
  Talent = 4,
}

/**
 * MainUITab values index this list, so Fight = 2 must stay FightUIView.
 */
export const PAGES: readonly TabPage[] = [
  { key: ViewKeys.GemShopView, feature: FuncOpenId.Shop },
  { key: ViewKeys.RoleUIView },
  { key: ViewKeys.FightUIView },
  { key: ViewKeys.GemUIView, feature: FuncOpenId.Gem },
  { key: ViewKeys.TalentView, feature: FuncOpenId.Talent },
];
