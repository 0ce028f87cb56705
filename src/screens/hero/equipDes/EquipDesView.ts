import { registerComponent } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, ViewBase } from "#framework";
import type { ItemData } from "../bag/ItemData";
import { EquipDesViewModel, type EquipPages } from "./EquipDesViewModel";
import type { EquipPage } from "./EquipPage";

interface EquipDesParam {
  itemData?: ItemData;
}

declare module "#framework" {
  interface ScreenParams {
    EquipDesView: EquipDesParam;
  }
}

/** A piece of equipment, beside the one that it would replace. Its button sends one request and closes the popup. */
@BindViewModel(EquipDesViewModel)
export class EquipDesView extends ViewBase<EquipDesViewModel, EquipDesParam> {
  /** The worn piece. */
  page1!: EquipPage;
  /** The piece from the bag. */
  page2!: EquipPage;

  private pages: EquipPages = {};
  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    // The whole list comes after a resume, when the answer to an earlier change of pieces may have been lost.
    this.listen(GameEvent.EquipListUpdate, () => this.refreshEquipInfo());
  }

  override onShow(): void {
    this.refreshEquipInfo();
  }

  onClickBtn1(): void {
    const equip = this.pages.worn?.equip;
    if (!equip) return;
    this.viewModel.model.sendTakeOffEquip(equip);
    this.close();
  }

  onClickBtn2(): void {
    const equip = this.pages.selected?.equip;
    if (!equip) return;
    this.viewModel.model.sendWearEquip(equip);
    this.close();
  }

  private async refreshEquipInfo(): Promise<void> {
    const { itemData } = this.param;
    if (!itemData) return;
    const isLatest = this.rendering.begin();
    const pages = await this.viewModel.buildPages(itemData);
    if (!isLatest()) return;
    const { page1, page2 } = this;
    this.pages = pages;
    page1.show(pages.worn);
    page2.show(pages.selected);
    const height = Math.max(page1.contentHeight, page2.contentHeight);
    page1.fit(height);
    page2.fit(height);
  }
}

registerComponent("EquipDesView", EquipDesView, ["page1", "page2"]);
