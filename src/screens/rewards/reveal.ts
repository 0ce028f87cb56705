import { AudioService } from "#data";
import { tween } from "#engine";
import { Context, logger, type QoScrollView } from "#framework";

const SOUND = "chainarmor";
const CELL = { delay: 0.04, sec: 0.16, from: 1.25 };

/** Never rejects: a failure is logged under the screen's tag. */
export async function playRewardSound(tag: string): Promise<void> {
  try {
    await Context.requireService(AudioService).playOneShot(SOUND);
  } catch (error) {
    logger(tag).warn(`播放奖励音效失败: clipName=${SOUND}`, error);
  }
}

/** Lets the cells of a list that has just been filled spring into view, one after the other. */
export function springIn({ content }: Pick<QoScrollView, "content">): void {
  const cells = content.children.filter(({ active }) => active);
  for (const [at, cell] of cells.entries()) {
    cell.scaleX = 0;
    cell.scaleY = 0;
    tween(cell, [
      { wait: at * CELL.delay },
      { set: { scaleX: CELL.from, scaleY: CELL.from } },
      { to: { scaleX: 1, scaleY: 1 }, sec: CELL.sec, ease: "cubicOut" },
    ]);
  }
}
