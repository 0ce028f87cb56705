/*
 * Turns attribute totals into display rows by joining the given values with the attribute table,
 * which supplies name, format and order. attrRows keeps its former rows until the table has been
 * read.
 */
import { type AttributeLine, UICommonService } from "#data";
import { Context, ModelBase } from "#framework";
import type { Long } from "#protocol";
import { readTable } from "../shared/runeState";

export interface RuneAttrParam {
  attrList?: readonly { id?: number; val?: Long | number }[];
  /** Lists every attribute and follows the hero's. Otherwise only those given are listed, and they follow the runes. */
  showAll?: boolean;
}

/**
 * Attributes without a finite sort go last, and among themselves by id.
 */
const orderOf = ({ sort }: { sort?: number }): number => (Number.isFinite(sort) ? sort! : Number.MAX_SAFE_INTEGER);

export class RuneAttrModel extends ModelBase {
  attrRows: AttributeLine[] = [];

  async refreshAttrRows({ attrList = [], showAll = false }: RuneAttrParam = {}): Promise<void> {
    const attributes = await readTable("base_magic_attr");
    const common = Context.requireService(UICommonService);
    // Of a repeated id the last value stays: 1 with 5 and then with 7 gives 7.
    const values = new Map(attrList.map(({ id, val }) => [id, val]));
    // filter makes a new array, so the sort does not reorder the table that was read.
    this.attrRows = attributes
      .filter(({ id, show }) => show === 1 && (showAll || values.has(id)))
      .sort((a, b) => orderOf(a) - orderOf(b) || a.id - b.id)
      .map(({ id, name, type }) => ({
        attrId: id,
        name,
        valueText: common.formatAttrValue(values.get(id), type, true),
      }));
  }
}
