/** Rows of `base_welfare`. */
export enum WelfareId {
  SidebarClick = 1,
  /** Claimable once `SidebarClick` is claimed. */
  SidebarReward = 2,
  ShareReward = 3,
  PlayCtrlShareReward = 4,
  DayGiftReward = 5,
  FirstAdReward = 6,
}

export enum WelfareStatus {
  Unclaimed = 1,
  Claimed = 2,
}
