/*
 * Shows the looks of the current tab in one of two grids and describes the selected one beside the
 * hero. Opening, switching tabs and appearance events all go through `refreshSkinList`, with the
 * model supplying the list. Selecting an entry may also claim its reward. Name and tip are written
 * at once, while the attribute text arrives later.
 */
import { type GameNode, type Label, registerComponent, type Toggle, type ToggleGroup } from "#engine";
import { BindViewModel, GameEvent, LatestOnly, openScreen, type QoScrollView, ViewKeys } from "#framework";
import { AppearanceView } from "../appearance/AppearanceView";
import { EMPTY_SKIN_ITEM, type SkinItemData } from "../appearance/SkinItemData";
import { SkinUITab } from "./SkinModel";
import { SkinViewModel } from "./SkinViewModel";

const APPEARANCE_EVENTS = [
  GameEvent.PlayerEquipAppearanceWearUpdate,
  GameEvent.PlayerEquipAppearanceListUpdate,
  GameEvent.PlayerEquipAppearanceSuitUpdate,
] as const;

/** Dresses the hero in the appearances of single parts and in suits. */
@BindViewModel(SkinViewModel)
export class SkinView extends AppearanceView<SkinViewModel> {
  tapNode!: ToggleGroup;
  nameLabel!: Label;
  unlockTip!: Label;
  attrLabel!: Label;
  selectTip!: GameNode;
  suitList!: QoScrollView;

  /**
   * Separate guard for the attribute text, which is loaded again whenever the selection is shown.
   */
  private readonly describing = new LatestOnly(this);

  override onCreate(): void {
    super.onCreate();
    const { model } = this.viewModel;
    // One change can affect both the marks in the list and what the hero wears, so both are
    // refreshed.
    this.listen(APPEARANCE_EVENTS, () => {
      this.refreshSkinList(model.loadSkinList());
      this.hero.refreshRoleAppearance();
    });
    this.keepUpToDate(() => model.requestSuitInfo());
    this.refreshSkinList(model.switchTab(SkinUITab.Weapon));
  }

  /** The hero keeps what was tried on. */
  onTabChanged(toggle: Toggle): void {
    // The toggle's index is used directly as a `SkinUITab`, so the toggles have to stay in the
    // order of that enum.
    this.refreshSkinList(this.viewModel.model.switchTab(this.tapNode.toggles.indexOf(toggle)));
  }

  onClickAttr(): void {
    openScreen(ViewKeys.SkinAttrView);
  }

  onClickClear(): void {
    this.viewModel.confirmClear();
  }

  protected showList(entries: SkinItemData[]): void {
    const grid = this.viewModel.model.currentTab === SkinUITab.Skin ? this.suitList : this.skinList;
    // Both grids are set on each call, so the one from the previous tab is hidden.
    for (const list of [this.skinList, this.suitList]) list.node.active = list === grid;
    // Fillers are copies, so changing one cell's data cannot alter `EMPTY_SKIN_ITEM` or another
    // filler.
    grid.init(grid.padded(entries, () => ({ ...EMPTY_SKIN_ITEM })));
  }

  protected override onSelectItem(data: SkinItemData): void {
    super.onSelectItem(data);
    this.viewModel.model.claimRewardIfNeeded(data);
  }

  protected override showSelection(): void {
    super.showSelection();
    this.nameLabel.text = this.viewModel.selectedName;
    this.unlockTip.text = this.viewModel.selectedUnlockTip;
    // An empty name stands for no look to describe, and then the hint is shown.
    this.selectTip.active = this.viewModel.selectedName === "";
    this.showAttrText();
  }

  private async showAttrText(): Promise<void> {
    const isLatest = this.describing.begin();
    const text = await this.viewModel.refreshAttrText();
    // After a quick second selection, a late text for the first one is dropped.
    if (isLatest()) this.attrLabel.text = text;
  }
}

registerComponent("SkinView", SkinView, ["tapNode", "nameLabel", "unlockTip", "attrLabel", "selectTip", "suitList"]);
