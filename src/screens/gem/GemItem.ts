import { UICommonService } from "#data";
import { type GameNode, registerComponent } from "#engine";
import { Context, Item } from "#framework";
import type { GemItemData } from "./GemItemData";

/** The cell of one gem entry. The page that fills it decides what a tap does. */
export class GemItem extends Item<GemItemData> {
  icon!: GameNode;

  private data: GemItemData | null = null;

  override init(data: GemItemData): Promise<void> {
    this.data = data;
    const { base_id = 0, num, isEquip } = data;
    return Context.requireService(UICommonService).setIcon(this.icon, base_id, num, { isEquip });
  }

  onClickItem(): void {
    this.data?.onClickDetail?.(this.data);
  }
}

registerComponent("GemItem", GemItem, ["icon"]);
