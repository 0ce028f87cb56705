import { type IconOptions, UICommonService } from "#data";
import { type GameNode, type Label, registerComponent } from "#engine";
import { Context, Item, LatestOnly } from "#framework";
import type { RuneItemData } from "./RuneItemData";

/** The item icon of a rune, with its level in the corner. */
export function drawRuneIcon(
  host: GameNode,
  { baseId, quality, lv }: Pick<RuneItemData, "baseId" | "quality" | "lv">,
  options: IconOptions = {},
): Promise<void> {
  return Context.requireService(UICommonService).setIcon(host, baseId, 1, { quality, lv, lb: `Lv.${lv}`, ...options });
}

/** A list cell that shows one rune. It takes taps only while it shows the rune that a tap would act on. */
export class RuneItem extends Item<RuneItemData> {
  icon!: GameNode;
  name!: Label;
  num!: Label;
  seletNode!: GameNode;
  isSelet!: GameNode;

  private data: RuneItemData | null = null;
  private readonly rendering = new LatestOnly(this);

  override async init(data: RuneItemData): Promise<void> {
    const isLatest = this.rendering.begin();
    this.data = data;
    await drawRuneIcon(this.icon, data, { isEquip: data.isEquipped });
    if (!isLatest()) return;
    this.name.text = data.name;
    this.num.text = data.isFragment ? "碎片" : "";
    this.refreshSelectedState();
    this.node.off("end", this.onTap);
    this.node.on("end", this.onTap);
  }

  refreshSelectedState(): void {
    this.seletNode.active = this.data?.showSelectNode === true;
    this.isSelet.active = this.data?.selected === true;
  }

  override onDisable(): void {
    this.rendering.cancel();
    this.node.off("end", this.onTap);
  }

  private readonly onTap = (): void => {
    this.data?.onClickDetail?.(this.data);
    this.refreshSelectedState();
  };
}

registerComponent("RuneItem", RuneItem, ["icon", "name", "num", "seletNode", "isSelet"]);
