/*
 * Wires the bag model's observable values to labels, worn slots and the grid, and turns game
 * events into refreshes. An event calls a `refresh...` method on the model, and the bindings made
 * in `onCreate` redraw what the model publishes. The hero preview and the share button stand
 * outside that loop and are refreshed directly. Clicks go to the model for a request, or to the
 * view model for another screen.
 */
import { HeroPreview } from "#battle/presentation";
import { type GameNode, isValid, type Label, registerComponent } from "#engine";
import {
  Binder,
  BindViewModel,
  GameEvent,
  LabelAdapter,
  NumberUnitLabelAdapter,
  type QoScrollView,
  ViewBase,
} from "#framework";
import type { t_equip } from "#protocol";
import type { BagItem } from "./BagItem";
import { BagViewModel } from "./BagViewModel";
import { type ItemData, itemDataOf } from "./ItemData";

const BAG_EVENTS = [
  GameEvent.ItemListUpdate,
  GameEvent.ItemUpdate,
  GameEvent.EquipListUpdate,
  GameEvent.EquipUpdate,
  GameEvent.PlayerEquipListUpdate,
] as const;

/**
 * Spreads in the bag events, so a change of worn pieces redraws the hero as well as the slots and
 * the list.
 */
const LOOK_EVENTS = [...BAG_EVENTS, GameEvent.PlayerInfoUpdate, GameEvent.PlayerEquipAppearanceWearUpdate] as const;

/**
 * A factory, so that two filler cells do not share one mutable object.
 */
const emptyCell = (): ItemData => ({ base_id: 0, isEmpty: true });

/** The hero between the six worn pieces, and the spare ones below. */
@BindViewModel(BagViewModel)
export class BagView extends ViewBase<BagViewModel> {
  role!: GameNode;
  /** Positions 1 to 6. */
  slots: BagItem[] = [];
  fightPower!: Label;
  attr1!: Label;
  attr2!: Label;
  attr3!: Label;
  bagNum!: Label;
  scrollView!: QoScrollView;
  btnTapTapShare!: GameNode;

  onCreate(): void {
    const { model } = this.viewModel;
    const hero = new HeroPreview(this.role, "BagView");
    Binder.bind(model.fightPower, new NumberUnitLabelAdapter(this.fightPower));
    Binder.bind(model.attr1Val, new LabelAdapter(this.attr1));
    Binder.bind(model.attr2Val, new LabelAdapter(this.attr2));
    Binder.bind(model.attr3Val, new LabelAdapter(this.attr3));
    Binder.bind(model.bagNumText, new LabelAdapter(this.bagNum));
    model.equipSlotEquipMap.on((worn) => this.renderEquipSlots(worn));
    model.bagDataList.on((list) => this.renderBagList(list));

    this.listen(GameEvent.PlayerInfoUpdate, () => model.refreshAll());
    this.listen(GameEvent.PlayerAttrUpdate, () => model.refreshAttr());
    this.listen(GameEvent.PlayerFightUpdate, () => model.refreshFight());
    this.listen(GameEvent.PlayerEquipListUpdate, () => model.refreshEquipSlots());
    this.listen(BAG_EVENTS, () => model.refreshBagList());
    this.listen(LOOK_EVENTS, () => hero.refreshRoleAppearance());
    this.listen(GameEvent.SidebarUpdate, () => this.refreshShareButton());
    // The argument is true only for a success that gave nothing: `errorCode` 0 with `reward_list`
    // missing or empty. An error or a non-empty list passes false.
    this.listen(GameEvent.OneKeyDecomposeEquipResult, ({ data, errorCode }) =>
      model.onBreakResult(errorCode === 0 && !data.reward_list?.length),
    );

    // The first fill comes last, when the bindings and listeners above are in place to show its
    // results.
    this.refreshShareButton();
    model.refreshAll();
    hero.refreshRoleAppearance();
  }

  onClickBreak(): void {
    this.viewModel.model.oneKeyBreakEquip();
  }

  onClickAttr(): void {
    this.viewModel.openAttributes();
  }

  onClickSkin(): void {
    this.viewModel.openAppearances();
  }

  onClickTapTapShare(): void {
    this.viewModel.openShare(this.btnTapTapShare);
  }

  private refreshShareButton(): void {
    this.btnTapTapShare.active = this.viewModel.canShare;
  }

  private renderEquipSlots(worn: ReadonlyMap<number, t_equip>): void {
    const onClickDetail = this.viewModel.openDetails;
    this.slots.forEach((slot, index) => {
      // The map is keyed by position from 1 while the array starts at 0, so `slots[0]` shows
      // position 1 and `slots[5]` position 6.
      const equip = worn.get(index + 1);
      slot.init(equip ? { ...itemDataOf(equip), onClickDetail } : emptyCell());
    });
  }

  private renderBagList(list: readonly ItemData[]): void {
    if (!isValid(this)) return;
    // Writes the handler into the model's own entries. Fillers are added afterwards by `padded`,
    // so they get no handler here.
    for (const entry of list) entry.onClickDetail = this.viewModel.openDetails;
    this.scrollView.init(this.scrollView.padded(list, emptyCell));
  }
}

registerComponent("BagView", BagView, [
  "role",
  "slots",
  "fightPower",
  "attr1",
  "attr2",
  "attr3",
  "bagNum",
  "scrollView",
  "btnTapTapShare",
]);
