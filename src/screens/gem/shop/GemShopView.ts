/*
 * Connects the labels and the bar of the gem shop to the view model and passes button taps on.
 * After the bindings are made, onCreate starts the table load, applies a record from the
 * parameters if there is one, and subscribes to server updates. From then on the texts change
 * through the observables, without a draw method in this class.
 */
import { type Label, type ProgressBar, registerComponent } from "#engine";
import { Binder, BindViewModel, GameEvent, GlidingBarAdapter, LabelAdapter, ViewBase } from "#framework";
import type { s2c_gem_shop_info } from "#protocol";
import { GemDraw } from "./GemShopModel";
import { GemShopViewModel } from "./GemShopViewModel";

/** An info record to show until the server's arrives, under either name. */
interface GemShopParam {
  s2c_gem_shop_info?: s2c_gem_shop_info;
  gemShopInfo?: s2c_gem_shop_info;
}

/**
 * Merges this screen's parameter type into the framework's ScreenParams interface under the name
 * of the screen.
 */
declare module "#framework" {
  interface ScreenParams {
    GemShopView: GemShopParam;
  }
}

/** The shop tab: the level of the gem pool and the four ways to draw from it. */
@BindViewModel(GemShopViewModel)
export class GemShopView extends ViewBase<GemShopViewModel, GemShopParam> {
  /**
   * Nothing in this class assigns these fields; their names are those passed to registerComponent
   * below.
   */
  bar!: ProgressBar;
  lvLabel1!: Label;
  progressLabel!: Label;
  threeFreeLabel!: Label;
  threeFreeLeftTime!: Label;
  threePayLabel!: Label;
  tenFreeLabel!: Label;
  tenFreeLeftTime!: Label;
  tenPayLabel!: Label;

  onCreate(): void {
    const { viewModel } = this;
    Binder.bind(viewModel.barProgress, new GlidingBarAdapter(this.bar));
    Binder.bind(viewModel.lvText, new LabelAdapter(this.lvLabel1));
    Binder.bind(viewModel.progressText, new LabelAdapter(this.progressLabel));
    Binder.bind(viewModel.threeFreeLabelText, new LabelAdapter(this.threeFreeLabel));
    Binder.bind(viewModel.threeFreeLeftTimeText, new LabelAdapter(this.threeFreeLeftTime));
    Binder.bind(viewModel.threePayLabelText, new LabelAdapter(this.threePayLabel));
    Binder.bind(viewModel.tenFreeLabelText, new LabelAdapter(this.tenFreeLabel));
    Binder.bind(viewModel.tenFreeLeftTimeText, new LabelAdapter(this.tenFreeLeftTime));
    Binder.bind(viewModel.tenPayLabelText, new LabelAdapter(this.tenPayLabel));
    // Not awaited: the page shows the initial texts first, and the bound labels change when the
    // tables arrive.
    viewModel.init();
    // Keeps the countdown moving and turns the label back to free once the time is reached.
    this.every(1, viewModel.tick);
    // Without either parameter this passes undefined, which the model ignores.
    this.applyGemShopInfo(this.param.s2c_gem_shop_info ?? this.param.gemShopInfo);
    this.listen(GameEvent.GemShopInfoUpdate, viewModel.applyGemShopInfo);
    // The advert draw's allowance comes from the player's advert counters, so a change there has
    // to refresh its button.
    this.listen(GameEvent.SysAdTimesUpdate, viewModel.tick);
    this.keepUpToDate(viewModel.requestInfo);
  }

  applyGemShopInfo(info?: s2c_gem_shop_info): void {
    this.viewModel.applyGemShopInfo(info);
  }

  onClickDraw1(): void {
    this.viewModel.requestGemShopDraw(GemDraw.FreeThree);
  }

  onClickDraw2(): void {
    this.viewModel.requestGemShopDraw(GemDraw.PaidThree);
  }

  onClickDraw3(): void {
    // The only draw not requested directly: the advert has to be earned first.
    this.viewModel.drawForAdvert();
  }

  onClickDraw4(): void {
    this.viewModel.requestGemShopDraw(GemDraw.PaidTen);
  }
}

registerComponent("GemShopView", GemShopView, [
  "bar",
  "lvLabel1",
  "progressLabel",
  "threeFreeLabel",
  "threeFreeLeftTime",
  "threePayLabel",
  "tenFreeLabel",
  "tenFreeLeftTime",
  "tenPayLabel",
]);
