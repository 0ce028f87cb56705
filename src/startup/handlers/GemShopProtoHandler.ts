/*
 * Passes gem shop data on as an event and shows the outcome of a draw as a reward popup. Both
 * routes are made with succeeded and carry a log text for a failed reply.
 */
import { EventTrigger, GameEvent } from "#framework";
import { s2c_proto_id as s2c, type s2c_gem_shop_draw, type s2c_gem_shop_info } from "#protocol";
import { ProtoHandlerBase, succeeded } from "./ProtoHandlerBase";

export class GemShopProtoHandler extends ProtoHandlerBase {
  protected readonly tag = "GemShopProtoHandler";
  protected readonly routes = new Map([
    succeeded(s2c.s2c_gem_shop_info, this.onGemShopInfo, "获取宝石商城信息失败, errorCode:"),
    succeeded(s2c.s2c_gem_shop_draw, this.onGemShopDraw, "宝石商城抽奖失败, errorCode:"),
  ]);

  onGemShopInfo(body: s2c_gem_shop_info): void {
    EventTrigger.dispatch(GameEvent.GemShopInfoUpdate, body);
  }

  /** An empty draw is shown too. */
  onGemShopDraw({ list }: s2c_gem_shop_draw): void {
    // Uses openRewards, not openRewardsIfAny, so the player gets an answer to each successful
    // draw.
    this.openRewards(list);
  }
}
