import { UICommonService } from "#data";
import type { RewardPair } from "#data/rows";
import { Component, type GameNode, registerComponent } from "#engine";
import { Context } from "#framework";

export interface SlotReward {
  id: number;
  amount: number;
  /** Only a piece of equipment or a rune has a quality of its own. */
  quality?: number;
  lv?: number;
  isLocked?: boolean;
  isClaimable?: boolean;
  isClaimed?: boolean;
}

/** The rewards of a table row that can be shown, all in one state. */
export const slotRewards = (pairs: readonly RewardPair[] = [], state: Omit<SlotReward, "id" | "amount"> = {}) =>
  pairs.flatMap(([id, amount]): SlotReward[] => (id > 0 && amount > 0 ? [{ id, amount, ...state }] : []));

/** A reward that a table promises, with the marks of its state that its prefab has. */
export class RewardSlot extends Component {
  icon!: GameNode;
  lock: GameNode | null = null;
  btnGet: GameNode | null = null;
  got: GameNode | null = null;

  init({
    id,
    amount,
    quality,
    lv,
    isLocked = false,
    isClaimable = false,
    isClaimed = false,
  }: SlotReward): Promise<void> {
    if (this.lock) this.lock.active = isLocked;
    if (this.btnGet) this.btnGet.active = isClaimable;
    if (this.got) this.got.active = isClaimed;
    return Context.requireService(UICommonService).setIcon(this.icon, id, amount, { quality, lv });
  }
}

registerComponent("RewardSlot", RewardSlot, ["icon", "lock", "btnGet", "got"]);
