import { TableReaderService, type WelfareId } from "#data";
import type { RewardPair } from "#data/rows";
import { Context, type Logger } from "#framework";

/** What a gift holds. A gift that cannot be read is logged and shown empty. */
export async function readGift(id: WelfareId, log: Logger): Promise<readonly RewardPair[]> {
  try {
    const reward = (await Context.requireService(TableReaderService).readOne("base_welfare", "id", id))?.reward ?? [];
    if (reward.length === 0) log.warn(`base_welfare id=${id} 无奖励配置`);
    return reward;
  } catch (error) {
    log.warn("加载分享奖励配置失败:", error);
    return [];
  }
}
