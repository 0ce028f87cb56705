/*
 * Draws one piece and reports how high its attributes are. The popup calls `show` on both pages
 * first, then reads `contentHeight` from each, and passes the larger value to `fit` so that both
 * get the same height. `show` can be called repeatedly with different data, so it sets every mark
 * and text again.
 */
import { AttributeItem, UICommonService } from "#data";
import {
  Box,
  type Color,
  Component,
  type GameNode,
  type Label,
  registerComponent,
  type ScrollView,
  StackLayout,
} from "#engine";
import { Context, FittedWindow, fillItems } from "#framework";
import type { EquipPageData } from "./EquipDesViewModel";

/** More affixes than fit into this height scroll. */
const MAX_AFFIX_HEIGHT = 190;

/** One piece in the details popup: icon, name, score, attributes and the button. */
export class EquipPage extends Component {
  icon!: GameNode;
  equipName!: Label;
  power!: Label;
  up!: GameNode;
  down!: GameNode;
  /** Stacks the headings and the two lists. */
  middle!: GameNode;
  attrContent!: GameNode;
  affixHeading!: GameNode;
  affixList!: ScrollView;
  btn!: GameNode;
  btnLabel!: Label;

  /**
   * The name label's own colour, for pieces without a quality colour.
   */
  private plainColor: Color | null = null;

  /** Without data the page is hidden. */
  show(page: EquipPageData | undefined): void {
    this.node.active = page !== undefined;
    if (!page) return;
    const { baseId, equip, powerCompare = 0, buttonText } = page;
    Context.requireService(UICommonService).setIcon(this.icon, baseId, 1, { equip, quality: equip?.quality });
    // Copied before the first overwrite and kept from then on. Read later, it would be the colour
    // of the previous piece.
    this.plainColor ??= { ...this.equipName.color };
    this.equipName.text = page.name;
    this.equipName.color = page.color ?? this.plainColor;
    this.power.text = page.powerText;
    // With no comparison the value is 0 and both arrows are hidden.
    this.up.active = powerCompare > 0;
    this.down.active = powerCompare < 0;
    this.btn.active = buttonText !== undefined;
    this.btnLabel.text = buttonText ?? "";
    this.showAttributes(page);
  }

  /** How high the attributes are; 0 for a hidden page. */
  get contentHeight(): number {
    // Inactive parts, such as the affix heading of a piece without affixes, take no space. With
    // active parts of 30, 120 and 190 the result is 340.
    const parts = this.node.active ? this.middle.children.filter(({ active }) => active) : [];
    return parts.reduce((sum, part) => sum + part.ensureComponent(Box).height, 0);
  }

  fit(contentHeight: number): void {
    new FittedWindow(this.middle, { max: Number.POSITIVE_INFINITY }).fit(contentHeight);
  }

  private showAttributes({ baseAttrs, affixes }: EquipPageData): void {
    const { attrContent, affixList } = this;
    fillItems(attrContent, AttributeItem, baseAttrs);
    fillItems(affixList.content, AttributeItem, affixes);
    // The lists are arranged before their heights are read below; otherwise the height would
    // belong to the previous contents.
    for (const stack of [attrContent, affixList.content]) stack.ensureComponent(StackLayout).arrange();
    this.affixHeading.active = affixes.length > 0;
    // Content of 120 gives a list of 120, and content of 250 gives one of 190 that scrolls.
    affixList.node.ensureComponent(Box).height = Math.min(
      affixList.content.ensureComponent(Box).height,
      MAX_AFFIX_HEIGHT,
    );
    // Back to the start, as the list may still be scrolled from the piece shown before.
    affixList.jump(0, 0);
  }
}

registerComponent("EquipPage", EquipPage, [
  "icon",
  "equipName",
  "power",
  "up",
  "down",
  "middle",
  "attrContent",
  "affixHeading",
  "affixList",
  "btn",
  "btnLabel",
]);
