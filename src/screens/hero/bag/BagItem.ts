import { UICommonService } from "#data";
import { Button, type GameNode, registerComponent } from "#engine";
import { Context, Item, LatestOnly } from "#framework";
import type { ItemData } from "./ItemData";

/** A cell of the bag or a worn slot: the piece, and an arrow when it is stronger or weaker than the worn one. */
export class BagItem extends Item<ItemData> {
  icon!: GameNode;
  up!: GameNode;
  down!: GameNode;

  /** What is drawn. Null while the cell is empty or its icon loads, so a tap never opens an unseen piece. */
  private data: ItemData | null = null;
  private readonly rendering = new LatestOnly(this);

  override async init(data: ItemData): Promise<void> {
    const isLatest = this.rendering.begin();
    this.show(null);
    if (data.isEmpty) return;
    const { base_id, equip, quality } = data;
    await Context.requireService(UICommonService).setIcon(this.icon, base_id, 1, { equip, quality });
    if (isLatest()) this.show(data);
  }

  onClick(): void {
    this.data?.onClickDetail?.(this.data);
  }

  private show(data: ItemData | null): void {
    const comparison = data?.powerCompare ?? 0;
    this.data = data;
    this.icon.active = data !== null;
    this.up.active = comparison > 0;
    this.down.active = comparison < 0;
    this.node.ensureComponent(Button).interactable = data !== null;
  }
}

registerComponent("BagItem", BagItem, ["icon", "up", "down"]);
