/*
 * Fills a popup with the rewards of a draw and fits its window to them. Each showing hands the
 * results in the parameter to the view model, which render then reads back as a reward list.
 * Sorting that list is asynchronous, so a render draws only if it is still the latest when the
 * sort ends.
 */
import { type Reward, sortRewardsWithEquipRule } from "#data";
import { type GameNode, registerComponent, tween } from "#engine";
import { BindViewModel, FittedWindow, LatestOnly, type QoScrollView, ViewBase } from "#framework";
import type { DrawResult } from "./GemShopDrawResultModel";
import { GemShopDrawResultViewModel } from "./GemShopDrawResultViewModel";
import { playRewardSound, springIn } from "./reveal";

/** Seconds for a whole turn of the rays. */
const TURN_SEC = 30;
/** The half row tells that there is more. */
const MOST_ROWS = 3.5;

interface DrawResultParam {
  drawResult?: readonly DrawResult[];
}

declare module "#framework" {
  interface ScreenParams {
    GemShopDrawResultView: DrawResultParam;
  }
}

/** Shows what the player just got, wherever it came from. */
@BindViewModel(GemShopDrawResultViewModel)
export class GemShopDrawResultView extends ViewBase<GemShopDrawResultViewModel, DrawResultParam> {
  scrollView!: QoScrollView<Reward>;
  rays!: GameNode;

  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    tween(this.rays, [{ by: { angle: -360 }, sec: TURN_SEC }], { repeat: Number.POSITIVE_INFINITY });
  }

  override onShow(): void {
    void playRewardSound("GemShopDrawResultView");
    // Comes before render, which takes its rewards from the view model and not from the parameter.
    this.viewModel.setDrawResult(this.param.drawResult);
    this.render();
  }

  onClickClose(): void {
    this.close();
  }

  private async render(): Promise<void> {
    const isLatest = this.rendering.begin();
    const rewards = await sortRewardsWithEquipRule(this.viewModel.rewardList);
    if (!isLatest()) return;
    this.fitWindow(rewards.length);
    // Has to precede springIn, which animates the cells that are active in the list's content at
    // that moment.
    this.scrollView.init(rewards, true);
    springIn(this.scrollView);
  }

  /** As high as its rewards; of many rows the rest is scrolled to. */
  private fitWindow(count: number): void {
    const { node, maskTran, itemPrefab: cell } = this.scrollView;
    if (!maskTran || !cell) return;
    // Only whole cells count: a mask 500 wide with cells 120 wide takes 4 in a row, so 9 rewards
    // need 3 rows.
    const rows = Math.ceil(count / Math.floor(maskTran.width / cell.width));
    new FittedWindow(node, { min: cell.height, max: MOST_ROWS * cell.height }).fit(rows * cell.height);
  }
}

registerComponent("GemShopDrawResultView", GemShopDrawResultView, ["scrollView", "rays"]);
