/*
 * Draws the rune bag and turns taps into calls on its view model. The listed events and the
 * creation of the page start a refresh, in which load fills the view model and render draws the
 * slots, totals and list from it. A tap redraws only the part it affects, without loading again.
 * Wearing a rune runs through the detail popup, which reports the choice back, and ends with a tap
 * on a slot; the pending rune in the view model links the two steps.
 */
import { type GameNode, isValid, type Label, registerComponent, type Toggle, type ToggleGroup } from "#engine";
import {
  BindViewModel,
  Context,
  GameEvent,
  openScreen,
  type QoScrollView,
  RedDotType,
  ViewKeys,
  ViewService,
} from "#framework";
import type { RuneItemData } from "../shared/RuneItemData";
import { drawSlots } from "../shared/RuneSlot";
import type { RuneSlotData } from "../shared/RuneSlotData";
import { RuneViewBase } from "../shared/RuneViewBase";
import { player } from "../shared/runeState";
import { RuneBagViewModel } from "./RuneBagViewModel";

interface RuneBagParam {
  /** Where the decomposition page opens. */
  contentRoot?: GameNode;
}

declare module "#framework" {
  interface ScreenParams {
    RuneBag: RuneBagParam;
  }
}

const EVENTS = [
  GameEvent.RuneUpdate,
  GameEvent.RuneSlotUpdate,
  GameEvent.RuneBondUpdate,
  GameEvent.RuneAttrListUpdate,
] as const;

/** The ring of slots around the totals, and the runes that are not worn. */
@BindViewModel(RuneBagViewModel)
export class RuneBagView extends RuneViewBase<RuneBagViewModel, RuneBagParam> {
  slotNode!: GameNode;
  /** Attack, defence and life. */
  attr1!: Label;
  attr3!: Label;
  attr5!: Label;
  wearTip!: GameNode;
  tab!: ToggleGroup;
  bagList!: QoScrollView<RuneItemData>;
  emptyTip!: GameNode;

  protected readonly failureText = "刷新符文背包失败:";

  onCreate(): void {
    this.listen(EVENTS, this.refreshView);
    this.refreshView();
  }

  onTabChanged(toggle: Toggle): void {
    // The toggle's position in the group serves as the tab's value, so the order of the toggles
    // must match RuneBagTab. A toggle outside the group gives -1 and is ignored.
    const tab = this.tab.toggles.indexOf(toggle);
    if (tab < 0) return;
    this.viewModel.switchTab(tab);
    this.renderBagList();
  }

  onClickXueMai(): void {
    openScreen(ViewKeys.RuneEffect);
  }

  onClickAttrPreview(): void {
    openScreen(ViewKeys.RuneAttr, { attrList: player().runeAttrList });
  }

  onClickBreak(): void {
    const { contentRoot } = this.param;
    // Without a root, or with one already destroyed, the page opens as an ordinary screen.
    if (isValid(contentRoot)) Context.requireService(ViewService).openUIInParent(ViewKeys.RuneBreak, contentRoot);
    else openScreen(ViewKeys.RuneBreak);
  }

  protected load(): Promise<void> {
    return this.viewModel.refreshRuneList();
  }

  protected render(): void {
    this.renderSlots();
    // Assigned by position, so the labels rely on the model's order of attack, defence and life.
    [this.attr1.text, this.attr3.text, this.attr5.text] = this.viewModel.attrTextList;
    this.renderBagList();
  }

  private renderSlots(): void {
    const { slotList, activeSlotId, pendingWearRuneData } = this.viewModel;
    const isRunePending = pendingWearRuneData !== null;
    const onTap = (slot: RuneSlotData) => this.onClickSlot(slot);
    drawSlots(this.slotNode, slotList, { redDotBase: RedDotType.Rune_1, activeSlotId, isRunePending, onTap });
    this.wearTip.active = isRunePending;
  }

  private renderBagList(): void {
    const list = this.viewModel.bagDisplayList;
    // Set before init, so that the handler is in place when the list takes over the data.
    for (const data of list) data.onClickDetail = this.openFromBag;
    this.bagList.init(list);
    this.emptyTip.active = list.length === 0;
  }

  private onClickSlot({ slotId, runeData }: RuneSlotData): void {
    const { viewModel } = this;
    // A waiting rune comes first: even a filled slot then receives it instead of opening its
    // details.
    if (viewModel.pendingWearRuneData) {
      viewModel.wearPendingRuneToSlot(slotId);
    } else if (runeData) {
      const onTakeOff = (id: number) => viewModel.takeOffRune(id);
      openScreen(ViewKeys.RuneDes, { data: runeData, source: "slot", slotId, onTakeOff });
    } else {
      // Reached for an empty slot, for a locked one, which only shows its unlock text, and for one
      // whose rune has no data.
      viewModel.selectSlot(slotId);
    }
    // Shows the new active slot or the end of the waiting. A changed rune appears only after a
    // refresh, since the requests leave the slot list as it is.
    this.renderSlots();
  }

  /** Wearing takes two steps: the popup's button, then a tap on a slot. */
  private readonly openFromBag = (data: RuneItemData): void => {
    const onSelect = (item: RuneItemData) => {
      // The popup may call back after the bag has been destroyed, hence the check. A rune that is
      // worn by then is refused, and nothing is redrawn.
      if (isValid(this) && this.viewModel.selectPendingWearRune(item)) this.renderSlots();
    };
    openScreen(ViewKeys.RuneDes, { data, source: "bag", slotId: this.viewModel.activeSlotId, onSelect });
  };
}

registerComponent("RuneBagView", RuneBagView, [
  "slotNode",
  "attr1",
  "attr3",
  "attr5",
  "wearTip",
  "tab",
  "bagList",
  "emptyTip",
]);
