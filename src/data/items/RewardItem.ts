import { registerComponent } from "#engine";
import { Context, Item } from "#framework";
import { UICommonService } from "./UICommonService";

/** A reward as the server sends it. */
export interface Reward {
  base_id?: number;
  num?: number;
  quality?: number;
  lv?: number;
}

/** A list cell that shows one reward. */
export class RewardItem extends Item<Reward> {
  override async init({ base_id = 0, num, quality, lv }: Reward): Promise<void> {
    await Context.requireService(UICommonService).setIcon(this.node, base_id, num, { quality, lv });
  }
}

registerComponent("RewardItem", RewardItem);
