/** The two wings; the values are their `type` in tables and messages. */
export enum WingTab {
  Angel = 1,
  Devil = 2,
}

/** In the order of their toggles. */
export const WING_TABS: readonly WingTab[] = [WingTab.Angel, WingTab.Devil];
