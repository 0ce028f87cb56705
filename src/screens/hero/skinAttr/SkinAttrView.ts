import { AttributeItem } from "#data";
import { type GameNode, registerComponent, type ScrollView } from "#engine";
import { BindViewModel, fillItems, LatestOnly, ViewBase } from "#framework";
import { SkinAttrViewModel } from "./SkinAttrViewModel";

/** What all unlocked suits add to the hero. */
@BindViewModel(SkinAttrViewModel)
export class SkinAttrView extends ViewBase<SkinAttrViewModel> {
  list!: ScrollView;
  noAttr!: GameNode;

  private readonly rendering = new LatestOnly(this);

  onCreate(): void {}

  override async onShow(): Promise<void> {
    const isLatest = this.rendering.begin();
    const lines = await this.viewModel.refreshAttrList();
    if (!isLatest()) return;
    this.noAttr.active = lines.length === 0;
    fillItems(this.list.content, AttributeItem, lines);
  }
}

registerComponent("SkinAttrView", SkinAttrView, ["list", "noAttr"]);
