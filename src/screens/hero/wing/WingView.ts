/*
 * Draws one wing's page and redraws it whenever the tab, the wings, the bag or the worn looks
 * change. A refresh asks the model for a page and hands it to `render`, which works from that page
 * alone and not from the current tab. A raise goes to the view model and changes nothing here by
 * itself; the new level appears when an update event starts the next refresh.
 */
import { HeroPreview } from "#battle/presentation";
import { AttributeItem, BundleName } from "#data";
import {
  type Color,
  type GameNode,
  type Label,
  type RichText,
  registerComponent,
  type Sprite,
  type Toggle,
  type ToggleGroup,
} from "#engine";
import {
  BindViewModel,
  fillItems,
  GameEvent,
  LatestOnly,
  loadPicture,
  openScreen,
  ViewBase,
  ViewKeys,
} from "#framework";
import { buildPreviewAppearance } from "../appearance/looks";
import type { WingPageData } from "./WingModel";
import { WING_TABS } from "./WingTab";
import { WingViewModel } from "./WingViewModel";

const ADVANCE_COLOR: Color = { r: 246, g: 169, b: 77, a: 255 };

/**
 * Item events belong here because amounts and prices depend on the bag, and the wear event because
 * the preview depends on what is worn.
 */
const PAGE_EVENTS = [
  GameEvent.WingListUpdate,
  GameEvent.WingUpdate,
  GameEvent.ItemListUpdate,
  GameEvent.ItemUpdate,
  GameEvent.PlayerEquipAppearanceWearUpdate,
] as const;

/** One of the two wings on the hero: its level and bonuses, those of the next step, and what that costs. */
@BindViewModel(WingViewModel)
export class WingView extends ViewBase<WingViewModel> {
  tab!: ToggleGroup;
  role!: GameNode;
  wingIcon!: Sprite;
  /** The amounts of `WING_ITEM_IDS`. */
  nums: Label[] = [];
  currLv!: Label;
  nextLv!: Label;
  currAttrInfoContent!: GameNode;
  nextAttrInfoContent!: GameNode;
  costRichTxt!: RichText;
  upLabel!: Label;

  private hero!: HeroPreview;
  private normalColor!: Color;
  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    this.hero = new HeroPreview(this.role, "WingView");
    // Copied before the first render, since `render` may recolour the label and needs the plain
    // colour to return to.
    this.normalColor = { ...this.upLabel.color };
    this.listen(PAGE_EVENTS, () => this.refreshView());
    this.refreshView();
  }

  onTabChanged(toggle: Toggle): void {
    // The toggle's place in the group picks the wing, so the toggles must stand in the order of
    // `WING_TABS`.
    this.viewModel.model.switchTab(WING_TABS[this.tab.toggles.indexOf(toggle)]);
    this.refreshView();
  }

  onClickUp(): void {
    this.viewModel.levelUp();
  }

  onClickSkin(): void {
    // Passes the tab on, so that the looks open at the wing shown here.
    openScreen(ViewKeys.WingSkinView, { type: this.viewModel.model.currentTab });
  }

  private async refreshView(): Promise<void> {
    const isLatest = this.rendering.begin();
    const page = await this.viewModel.model.refreshPageData();
    // A page that a newer refresh has overtaken is dropped; otherwise a slow read could draw the
    // previous tab over the current one.
    if (isLatest()) this.render(page);
  }

  private render(page: WingPageData): void {
    this.currLv.text = page.currLvText;
    this.nextLv.text = page.nextLvText;
    this.nums.forEach((label, index) => {
      label.text = String(page.itemCounts[index]);
    });
    fillItems(this.currAttrInfoContent, AttributeItem, page.currAttrRows);
    fillItems(this.nextAttrInfoContent, AttributeItem, page.nextAttrRows);
    // Hidden when there is no price, as at the highest level.
    this.costRichTxt.node.active = page.costRows.length > 0;
    this.costRichTxt.text = this.viewModel.getCostText(page);
    this.upLabel.text = this.viewModel.getButtonText(page);
    this.upLabel.color = page.isAdvance ? ADVANCE_COLOR : this.normalColor;
    // An empty icon name stays empty and does not become the path of the bare folder.
    loadPicture(this.wingIcon, BundleName.Common, page.wingIcon && `icon/equip/${page.wingIcon}`);
    // An id of 0 means no look to try on, so the list is empty and must not contain the 0.
    this.hero.previewAppearance(() => buildPreviewAppearance(page.appearanceId ? [page.appearanceId] : []));
  }
}

registerComponent("WingView", WingView, [
  "tab",
  "role",
  "wingIcon",
  "nums",
  "currLv",
  "nextLv",
  "currAttrInfoContent",
  "nextAttrInfoContent",
  "costRichTxt",
  "upLabel",
]);
