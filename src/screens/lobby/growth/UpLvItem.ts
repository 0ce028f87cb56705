/*
 * Shows one attribute grant as a row. The background for the style switches at once, while the
 * text and icon wait for the attribute's table row.
 */
import { BundleName, UICommonService } from "#data";
import { Component, type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { Context, LatestOnly, loadPicture } from "#framework";
import type { AttributeGrant } from "./UpLvModel";

/** A plain grant, or the larger one. */
export type GrantStyle = 1 | 2;

/** One attribute that the next level grants. */
export class UpLvItem extends Component {
  bg1!: GameNode;
  bg2!: GameNode;
  icon!: Sprite;
  value!: Label;

  private readonly drawing = new LatestOnly(this);

  async init({ attrId, value }: AttributeGrant, style: GrantStyle): Promise<void> {
    const isLatest = this.drawing.begin();
    this.bg1.active = style === 1;
    this.bg2.active = style === 2;
    const common = Context.requireService(UICommonService);
    const row = await common.getMagicAttrCfg(attrId);
    // If init ran again during the await, the older call ends here and can't overwrite the newer
    // grant.
    if (!isLatest()) return;
    // Without a table row, attribute 7 reads 属性7 followed by its value.
    this.value.text = `${row?.name ?? `属性${attrId}`}${common.formatAttrValue(value, row?.type, true)}`;
    await loadPicture(this.icon, BundleName.Common, row?.icon && `icon/attr/${row.icon}`, "keep");
  }
}

registerComponent("UpLvItem", UpLvItem, ["bg1", "bg2", "icon", "value"]);
