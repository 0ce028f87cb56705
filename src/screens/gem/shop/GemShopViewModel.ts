/*
 * Passes the shop model's observables and calls on to the page and adds the one flow that spans
 * more than the model: checking, playing an advert, then requesting the draw.
 */
import { BindModel, ViewModelBase } from "#framework";
import { watchAdvert } from "#platform";
import { c2s_proto_id, type s2c_gem_shop_info } from "#protocol";
import { GemDraw, GemShopModel } from "./GemShopModel";

@BindModel(GemShopModel)
export class GemShopViewModel extends ViewModelBase<GemShopModel> {
  /**
   * These are the model's own Observable objects, not copies, so whatever the model writes reaches
   * the bound labels.
   */
  readonly barProgress = this.model.barProgress;
  readonly lvText = this.model.lvText;
  readonly progressText = this.model.progressText;
  readonly threeFreeLabelText = this.model.threeFreeLabelText;
  readonly threeFreeLeftTimeText = this.model.threeFreeLeftTimeText;
  readonly threePayLabelText = this.model.threePayLabelText;
  readonly tenFreeLabelText = this.model.tenFreeLabelText;
  readonly tenFreeLeftTimeText = this.model.tenFreeLeftTimeText;
  readonly tenPayLabelText = this.model.tenPayLabelText;

  /**
   * Arrow functions keep their `this`, which lets the page hand over tick or requestInfo as bare
   * callbacks.
   */
  readonly init = () => this.model.init();
  readonly tick = () => this.model.tick();
  readonly requestInfo = () => this.model.requestInfo();
  readonly applyGemShopInfo = (info?: s2c_gem_shop_info) => this.model.applyGemShopInfo(info);
  readonly requestGemShopDraw = (draw: GemDraw) => this.model.requestGemShopDraw(draw);

  /** An advert may cost a ticket, so it is not shown for a draw that would be refused. Goes on after the page has closed. */
  async drawForAdvert(): Promise<void> {
    if (!this.model.checkDraw(GemDraw.AdvertTen)) return;
    const isEarned = await watchAdvert("gem_shop_draw_3", c2s_proto_id.c2s_gem_shop_draw, {
      base_id: GemDraw.AdvertTen,
    });
    // Nothing is sent for an advert that wasn't earned. The request runs through the model's
    // checks once more, as time has passed since the first.
    if (isEarned) this.requestGemShopDraw(GemDraw.AdvertTen);
  }
}
