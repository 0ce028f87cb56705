import {
  PlayerPrefService,
  readConstNumber,
  resolveNumericLoopStage,
  TableReaderService,
  UICommonService,
} from "#data";
import type { StageRow } from "#data/rows/battle";
import { Box, type Component, type GameNode, Label, parseColor, StackLayout, type TouchInfo } from "#engine";
import { Context, fillRows, LatestOnly, popIn } from "#framework";

const TAG = "FightUIView";
/** Row of `base_const`. */
const LAST_STAGE = 7;
const PREVIEW_SEC = 2;
const POP = { from: 0.8, sec: 0.14, ease: "backOut" } as const;
/** What stays free between a preview and the edge of the screen. */
const MARGIN = 12;
const WRITE_COLOR = parseColor("#FFFFFF")!;
const LOCK_COLOR = parseColor("#9FB0C1")!;

/** The reward for passing one stage. */
interface StageReward {
  /** Number of the stage; beyond the last row of the table it has a row that is used again. */
  stage: number;
  row: StageRow;
  got: boolean;
  canGet: boolean;
}

/**
 * The next rewards for passing stages. A tap claims what can be claimed; of all others it shows for a moment what they
 * hold.
 */
export class StageRewardStrip {
  private static maxStage: Promise<number> | null = null;

  private readonly refreshing: LatestOnly;
  private readonly rewards = new Map<GameNode, StageReward>();
  private readonly items: GameNode[];
  private readonly bubble: GameNode;
  /** Hangs from the bubble and grows with its icons, which follow a hidden one from which they are made. */
  private readonly icons: GameNode;

  /**
   * @param node the strip: `Node` holds the items, `rewardNode` is the bubble
   * @param view whose life and timers this shares
   */
  constructor(
    private readonly node: GameNode,
    private readonly view: Component,
    private readonly claim: () => void,
  ) {
    this.refreshing = new LatestOnly(view);
    this.items = node.findByPath("Node")!.children.filter(({ name }) => name === "item");
    this.bubble = node.findByPath("rewardNode")!;
    this.icons = this.bubble.findByPath("Node")!;
    this.bubble.active = false;
    for (const item of this.items) item.on("end", this.onClickItem, this);
  }

  async refresh(): Promise<void> {
    const isLatest = this.refreshing.begin();
    const { stage_id: current = 1, stage_reward_base_id: claimed = 0 } =
      Context.requireService(PlayerPrefService).playerModel ?? {};
    const last = await StageRewardStrip.getMaxMainStageId();
    if (!isLatest()) return;
    this.hidePreview();
    this.node.active = last === 0 || claimed < last;
    if (!this.node.active) {
      this.rewards.clear();
      return;
    }
    // The first one not yet claimed leads, until the last stage is in sight.
    const first = last > 0 ? Math.max(1, Math.min(claimed + 1, last - this.items.length + 1)) : claimed + 1;
    const rows = await Promise.all(this.items.map((_, at) => rowOf(first + at)));
    if (!isLatest()) return;
    this.rewards.clear();
    this.items.forEach((item, at) => {
      const [stage, row] = [first + at, rows[at]];
      item.active = !!row;
      if (!row) return;
      const got = claimed >= stage;
      const reward = { stage, row, got, canGet: !got && current > stage };
      this.rewards.set(item, reward);
      render(item, reward);
    });
  }

  private onClickItem({ node: item }: TouchInfo): void {
    const reward = this.rewards.get(item);
    if (!reward) return;
    if (reward.canGet) this.claim();
    else this.showPreview(reward, item);
  }

  private showPreview({ row }: StageReward, item: GameNode): void {
    this.view.after(PREVIEW_SEC, this.hidePreview);
    const pairs = (row.pass_reward ?? []).filter(([id, count]) => id > 0 && count > 0);
    fillRows(this.icons, pairs, (icon, [id, count]) =>
      Context.requireService(UICommonService).setIcon(icon, id, count),
    );
    this.openBubbleAt(item);
  }

  private openBubbleAt({ x }: GameNode): void {
    const { bubble, icons } = this;
    bubble.active = true;
    bubble.x = x;
    icons.ensureComponent(StackLayout).arrange();
    const reach = (this.view.node.ensureComponent(Box).width - icons.ensureComponent(Box).width) / 2 - MARGIN;
    icons.x = Math.min(Math.max(x, -reach), reach) - x;
    popIn(bubble, POP);
  }

  private readonly hidePreview = (): void => {
    this.view.cancel(this.hidePreview);
    this.bubble.active = false;
  };

  /** 0 when there is no end. Asked once in a run. */
  private static getMaxMainStageId(): Promise<number> {
    StageRewardStrip.maxStage ??= readConstNumber(Context.requireService(TableReaderService), LAST_STAGE, TAG);
    return StageRewardStrip.maxStage;
  }
}

async function rowOf(stage: number): Promise<StageRow | null> {
  const tables = Context.requireService(TableReaderService);
  const looped = await resolveNumericLoopStage(tables, "base_class", stage, TAG);
  return tables.readOne("base_class", "id", looped?.mappedClassId ?? stage);
}

function render(item: GameNode, { stage, got, canGet }: StageReward): void {
  const isLocked = !got && !canGet;
  for (const [name, shown] of [
    ["got", got],
    ["canGet", canGet],
    ["unLock", isLocked],
  ] as const) {
    const mark = item.child(name);
    if (mark) mark.active = shown;
  }
  const label = item.child("Label")?.getComponent(Label);
  if (!label) return;
  label.text = `通过第${stage}关`;
  label.color = isLocked ? LOCK_COLOR : WRITE_COLOR;
}
