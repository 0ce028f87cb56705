import type { RewardPair } from "#data/rows";
import { type Color, Component, type GameNode, type Label, parseColor, registerComponent, WHITE } from "#engine";
import { fillItems, Item } from "#framework";
import { RewardSlot, slotRewards } from "#screens/rewards/RewardSlot";
import type { BattlePassRewardItemData } from "./BattlePassRewardModel";

const UNREACHED: Color = parseColor("#888888")!;

/** The cell of one track. While it can be claimed, a tap anywhere on it does so. */
export class BattlePassTrack extends Component {
  rewardContent!: GameNode;
  btnGet!: GameNode;
  glow!: GameNode;

  private claim: (() => void) | null = null;

  override onLoad(): void {
    this.node.on("end", () => this.claim?.(), this);
  }

  draw(rewards: readonly RewardPair[], isUnlocked: boolean, isClaimed: boolean, claim: () => void): void {
    const isClaimable = isUnlocked && !isClaimed;
    this.claim = isClaimable ? claim : null;
    this.btnGet.active = this.glow.active = isClaimable;
    fillItems(this.rewardContent, RewardSlot, slotRewards(rewards, { isLocked: !isUnlocked, isClaimable, isClaimed }));
  }
}

/** A level: its badge on the rail, between the basic and the luxury track. */
export class BattlePassRewardItem extends Item<BattlePassRewardItemData> {
  freeNode!: BattlePassTrack;
  payNode!: BattlePassTrack;
  /** The marks of the basic track. */
  lock!: GameNode;
  got!: GameNode;
  /** What opens the luxury track. */
  lockTip!: GameNode;
  tip!: Label;
  /** The rail above and below the badge, and their fillings. */
  bar1!: GameNode;
  bar2!: GameNode;
  fills: GameNode[] = [];
  /** The badges of a level ahead, the current one and one passed. */
  lvBg1!: GameNode;
  lvBg2!: GameNode;
  lvBg3!: GameNode;
  lv!: Label;

  override init(data: BattlePassRewardItemData): void {
    const { cfg, freeUnlocked, freeGot, payUnlocked, payGot } = data;
    this.freeNode.draw(cfg.reward, freeUnlocked, freeGot, data.onClickFree);
    this.lock.active = !freeUnlocked && !freeGot;
    this.got.active = freeGot;
    this.payNode.draw(cfg.more_reward, payUnlocked, payGot, data.onClickPay);
    this.lockTip.active = Boolean(cfg.desc) && !payUnlocked;
    this.tip.text = cfg.desc ?? "";
    this.drawLevel(data);
  }

  private drawLevel({ lv, battlePassLv, isFirstLv, isLastLv }: BattlePassRewardItemData): void {
    const isReached = lv <= battlePassLv;
    this.bar1.active = !isFirstLv;
    this.bar2.active = !isLastLv;
    for (const fill of this.fills) fill.active = isReached;
    this.lv.text = String(lv);
    this.lv.color = isReached ? WHITE : UNREACHED;
    this.lvBg1.active = lv > battlePassLv;
    this.lvBg2.active = lv === battlePassLv;
    this.lvBg3.active = lv < battlePassLv;
  }
}

registerComponent("BattlePassTrack", BattlePassTrack, ["rewardContent", "btnGet", "glow"]);
registerComponent("BattlePassRewardItem", BattlePassRewardItem, [
  "freeNode",
  "payNode",
  "lock",
  "got",
  "lockTip",
  "tip",
  "bar1",
  "bar2",
  "fills",
  "lvBg1",
  "lvBg2",
  "lvBg3",
  "lv",
]);
