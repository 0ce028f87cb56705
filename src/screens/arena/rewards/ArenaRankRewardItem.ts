/*
 * Shows one band of ranks, with its label and the reward slots built from its reward pairs.
 */
import { type GameNode, type Label, registerComponent } from "#engine";
import { fillItems, Item } from "#framework";
import { RewardSlot, slotRewards } from "#screens/rewards/RewardSlot";
import type { ArenaRankRewardRow } from "./ArenaRankRewardModel";

/** One band of ranks and its rewards. */
export class ArenaRankRewardItem extends Item<ArenaRankRewardRow> {
  rankLabel!: Label;
  rewardContent!: GameNode;

  /**
   * Sets both the label and the slots, so a row that is given another band shows nothing of the
   * previous one's label.
   */
  override init({ rankLabel, reward }: ArenaRankRewardRow): void {
    this.rankLabel.text = rankLabel;
    fillItems(this.rewardContent, RewardSlot, slotRewards(reward));
  }
}

registerComponent("ArenaRankRewardItem", ArenaRankRewardItem, ["rankLabel", "rewardContent"]);
