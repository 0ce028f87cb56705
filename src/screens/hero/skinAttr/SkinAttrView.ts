/*
 * Shows the summed bonuses of the unlocked suits as one text row per attribute, or a notice when
 * there are none. Showing the view and the suit update event both lead to `render`, which has the
 * model rebuild its list and then reads it.
 */
import { type GameNode, Label, registerComponent, type ScrollView } from "#engine";
import { BindViewModel, fillRows, GameEvent, LatestOnly, ViewBase } from "#framework";
import { SkinAttrViewModel } from "./SkinAttrViewModel";

/** What all unlocked suits add to the hero. */
@BindViewModel(SkinAttrViewModel)
export class SkinAttrView extends ViewBase<SkinAttrViewModel> {
  list!: ScrollView;
  noAttr!: GameNode;

  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    this.listen(GameEvent.PlayerEquipAppearanceSuitUpdate, () => this.render());
  }

  override onShow(): void {
    this.render();
  }

  private async render(): Promise<void> {
    const { viewModel } = this;
    // Taken before the await: when two renders overlap, the earlier one stops after it and leaves
    // the rows to the later.
    const isLatest = this.rendering.begin();
    await viewModel.model.refreshAttrList();
    if (!isLatest()) return;
    const { attrList } = viewModel.model;
    this.noAttr.active = attrList.length === 0;
    fillRows(this.list.content, attrList, (row, entry) => {
      row.findComponent(Label)!.text = viewModel.getAttrText(entry);
    });
  }
}

registerComponent("SkinAttrView", SkinAttrView, ["list", "noAttr"]);
