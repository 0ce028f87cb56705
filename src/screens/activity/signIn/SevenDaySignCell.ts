/*
 * Draws one day of the sign-in week and passes its two claim buttons on. The view calls draw after
 * each change, and the cell compares a key of what it shows to skip needless work. The last drawn
 * item stays in `shown`, which is what a tap acts on.
 */
import { Box, Component, type GameNode, type Label, registerComponent } from "#engine";
import { fillItems } from "#framework";
import { RewardSlot, slotRewards } from "#screens/rewards/RewardSlot";
import type { SevenDaySignItem } from "./SevenDaySignModel";
import type { SevenDaySignViewModel } from "./SevenDaySignViewModel";

const LAST_DAY = 7;
const LAST_DAY_WIDTH = 552;

/** One day: its rewards, and the claim that is open. */
export class SevenDaySignCell extends Component {
  day!: Label;
  rewardContent!: GameNode;
  canSign!: GameNode;
  getThree!: GameNode;
  signed!: GameNode;
  locked!: GameNode;
  glow!: GameNode;

  private shown: { item: SevenDaySignItem; viewModel: SevenDaySignViewModel } | null = null;
  private renderKey = "";

  /** @param position in the list, from 1 */
  draw(item: SevenDaySignItem, position: number, viewModel: SevenDaySignViewModel): void {
    // Set before the early return, so a tap uses the newest item even when nothing is redrawn.
    this.shown = { item, viewModel };
    const { cfg, canSign, canAdSign, adSigned } = item;
    const day = cfg?.day ?? 0;
    // Whatever the lines below draw from has to be part of this key, or a change of it stays
    // invisible.
    const renderKey = JSON.stringify([day, canSign, canAdSign, adSigned, cfg?.reward]);
    if (renderKey === this.renderKey) return;
    this.renderKey = renderKey;

    // Without a table row the day is 0 and the position decides, so the seventh cell is still the
    // wide one.
    if ((day || position) === LAST_DAY) this.node.ensureComponent(Box).width = LAST_DAY_WIDTH;
    this.day.text = viewModel.getSignDayText(day, position);
    this.day.node.active = !adSigned;
    this.canSign.active = this.glow.active = canSign;
    this.getThree.active = canAdSign;
    this.signed.active = adSigned;
    // Derived from the other three flags rather than from the status itself.
    this.locked.active = !canSign && !canAdSign && !adSigned;
    fillItems(this.rewardContent, RewardSlot, slotRewards(cfg?.reward, { isClaimed: adSigned }));
  }

  onClickSign(): void {
    // Does nothing before the first draw.
    this.shown?.viewModel.requestSign(this.shown.item);
  }

  onClickAdSign(): void {
    this.shown?.viewModel.requestAdSign(this.shown.item);
  }
}

registerComponent("SevenDaySignCell", SevenDaySignCell, [
  "day",
  "rewardContent",
  "canSign",
  "getThree",
  "signed",
  "locked",
  "glow",
]);
