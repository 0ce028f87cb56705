/*
 * Turns the model's selected item into display text and puts a question before the clearing of
 * looks. The getters work on the selection as it is when they are read and give an empty string
 * without one. The bonus line is async because it needs a table row for the suit and one for each
 * attribute.
 */
import { TableReaderService, UICommonService } from "#data";
import { BindModel, Context, openScreen, ViewKeys, ViewModelBase } from "#framework";
import { SkinModel } from "./SkinModel";

@BindModel(SkinModel)
export class SkinViewModel extends ViewModelBase<SkinModel> {
  get selectedName(): string {
    return this.model.getSelectedItem()?.name ?? "";
  }

  get selectedUnlockTip(): string {
    const selected = this.model.getSelectedItem();
    return selected && !selected.isUnlocked ? selected.unlockTip : "";
  }

  /** The bonuses of the selected suit in one line; empty for anything else. */
  async refreshAttrText(): Promise<string> {
    const selected = this.model.getSelectedItem();
    if (!selected?.isSuit) return "";
    const common = Context.requireService(UICommonService);
    const suit = await Context.requireService(TableReaderService).readOne(
      "base_equip_appearance_suit",
      "id",
      selected.id,
    );
    // The lookups run side by side, and `Promise.all` keeps the table's order whichever ends
    // first. A missing row for attribute 7 gives the name `attr7`.
    const parts = (suit?.attr_list ?? []).map(async ([attrId, value]) => {
      const row = await common.getMagicAttrCfg(attrId);
      return `${row?.name ?? `attr${attrId}`}: ${common.formatAttrValue(value, row?.type)}`;
    });
    return (await Promise.all(parts)).join("  ");
  }

  /** Asks first, unless there is nothing to clear. */
  confirmClear(): void {
    const { model } = this;
    if (!model.canClearAppearance) {
      model.clearAppearance();
      return;
    }
    openScreen(ViewKeys.CommonTipView, {
      title: "温馨提示",
      tip: "确定要清除所有幻化吗？",
      // Any result but "sure" leaves the looks alone.
      onResult: (result) => {
        if (result === "sure") model.clearAppearance();
      },
    });
  }
}
