import { HeroPreview } from "#battle/presentation";
import { Button, type GameNode, registerComponent } from "#engine";
import { LatestOnly, type QoScrollView, ViewBase, type ViewModelBase } from "#framework";
import type { AppearanceModel } from "./AppearanceModel";
import { buildPreviewAppearance } from "./looks";
import { SkinItem } from "./SkinItem";
import type { SkinItemData } from "./SkinItemData";

/** Base of the two screens that choose appearances: a tap on the grid tries one on, and a button saves it. */
export abstract class AppearanceView<
  VM extends ViewModelBase<AppearanceModel> = ViewModelBase<AppearanceModel>,
  Param extends object = object,
> extends ViewBase<VM, Param> {
  role!: GameNode;
  btnSave!: GameNode;
  skinList!: QoScrollView;

  protected hero!: HeroPreview;
  private readonly listing = new LatestOnly(this);

  /** Fills the grid of the current tab. */
  protected abstract showList(entries: SkinItemData[]): void;

  onCreate(): void {
    this.hero = new HeroPreview(this.role, this.node.name);
    this.hero.refreshRoleAppearance();
    this.showSelection();
    this.viewModel.model.requestAppearanceInfo();
  }

  onClickSave(): void {
    this.viewModel.model.saveSelectedSkin();
  }

  /** Draws the entries anew, all unmarked, when `load` has ended and no newer one has begun. */
  protected async refreshSkinList(load: Promise<void>): Promise<void> {
    const isLatest = this.listing.begin();
    await load;
    if (!isLatest()) return;
    const { skinList } = this.viewModel.model;
    for (const entry of skinList) entry.onSelect = (data) => this.onSelectItem(data);
    this.showList(skinList);
    this.showSelection();
  }

  protected onSelectItem(data: SkinItemData): void {
    const { model } = this.viewModel;
    model.selectItem(data.id);
    for (const entry of model.skinList) entry.isMarked = entry === data;
    for (const cell of this.node.findComponents(SkinItem)) cell.refreshMark();
    if (data.appearanceIds.length > 0) this.hero.previewAppearance(() => buildPreviewAppearance(data.appearanceIds));
    this.showSelection();
  }

  protected showSelection(): void {
    this.btnSave.ensureComponent(Button).interactable = this.viewModel.model.canSave;
  }
}

registerComponent("AppearanceView", AppearanceView, ["role", "btnSave", "skinList"]);
