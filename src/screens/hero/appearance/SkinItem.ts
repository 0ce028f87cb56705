/*
 * Draws one entry in a grid cell and hands a tap to the entry's onSelect. init draws the whole
 * cell, while refreshMark redraws only the selection from isMarked, which the screen changes on
 * the same entry object.
 */
import { UICommonService } from "#data";
import { Button, type GameNode, registerComponent } from "#engine";
import { Context, Item, LatestOnly } from "#framework";
import { hasReadyReward, type SkinItemData } from "./SkinItemData";

/** A cell of an appearance grid, with its marks: locked, worn, selected, reward ready. */
export class SkinItem extends Item<SkinItemData> {
  icon!: GameNode;
  lock!: GameNode;
  selet!: GameNode;
  reward!: GameNode;
  rewardIcon!: GameNode;

  private skinData: SkinItemData | null = null;
  private readonly rendering = new LatestOnly(this);

  override async init(data: SkinItemData): Promise<void> {
    const isLatest = this.rendering.begin();
    const common = Context.requireService(UICommonService);
    this.skinData = data;
    this.refreshMark();
    this.node.ensureComponent(Button).interactable = !data.isEmpty;
    // Hidden until the new icon is set, so a reused cell does not show the look of its former
    // entry.
    this.icon.active = false;
    this.lock.active = !data.isEmpty && !data.isUnlocked;
    this.reward.active = hasReadyReward(data);
    if (data.isEmpty) return;
    if (this.reward.active) common.setIcon(this.rewardIcon, data.reward[0], 1, { bg: false, lb: "" });
    await common.setIcon(this.icon, data.id, 1, { quality: data.quality, isEquip: data.isWorn, lb: "" });
    // When a newer init has begun meanwhile, showing the icon is left to that one.
    if (isLatest()) this.icon.active = true;
  }

  refreshMark(): void {
    this.selet.active = this.skinData?.isMarked === true;
  }

  onClick(): void {
    this.skinData?.onSelect?.(this.skinData);
  }
}

registerComponent("SkinItem", SkinItem, ["icon", "lock", "selet", "reward", "rewardIcon"]);
