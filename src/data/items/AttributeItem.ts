import { type Color, Component, type Label, registerComponent } from "#engine";
import { Context } from "#framework";
import { UICommonService } from "./UICommonService";

/** An attribute as screens list it. */
export interface AttributeLine {
  attrId: number;
  name: string;
  /** Such as "+12.5%". */
  valueText: string;
  /** For both labels; without it they keep the colours of the prefab. */
  color?: Color | null;
}

/**
 * Names and formats attributes; pairs without an id are left out.
 * @param unnamed the name of an attribute that has no row
 */
export function describeAttributes(
  pairs: readonly (readonly [id: number | undefined, value: unknown])[],
  unnamed = (attrId: number) => `属性${attrId}`,
): Promise<AttributeLine[]> {
  const common = Context.requireService(UICommonService);
  const describe = async (attrId: number, value: unknown): Promise<AttributeLine> => {
    const row = await common.getMagicAttrCfg(attrId);
    return { attrId, name: row?.name ?? unnamed(attrId), valueText: common.formatAttrValue(value, row?.type, true) };
  };
  return Promise.all(pairs.flatMap(([attrId, value]) => (attrId ? [describe(attrId, value)] : [])));
}

/** A row with an attribute's name and value, for `fillItems`. */
export class AttributeItem extends Component {
  attrName!: Label;
  attrValue!: Label;

  private prefabColors: [name: Color, value: Color] | null = null;

  init({ name, valueText, color }: AttributeLine): void {
    const { attrName, attrValue } = this;
    this.prefabColors ??= [{ ...attrName.color }, { ...attrValue.color }];
    attrName.text = name;
    attrName.color = color ?? this.prefabColors[0];
    attrValue.text = valueText;
    attrValue.color = color ?? this.prefabColors[1];
  }
}

registerComponent("AttributeItem", AttributeItem, ["attrName", "attrValue"]);
