/*
 * Draws the ring and the figures of the picked slot, and passes taps on to the view model. Game
 * events lead through the inherited refreshView to load and then render, while picking a slot
 * renders at once from the data already held. A tap on the strengthen button redraws nothing
 * itself; the page changes when events come in.
 */
import { type GameNode, type Label, type RichText, registerComponent } from "#engine";
import { BindViewModel, GameEvent, popIn, RedDotType } from "#framework";
import { drawSlots } from "../shared/RuneSlot";
import type { RuneSlotData } from "../shared/RuneSlotData";
import { RuneViewBase } from "../shared/RuneViewBase";
import { RuneStrengthenViewModel } from "./RuneStrengthenViewModel";
import { MAX_LEVEL_TEXT, type RuneStrengthenCostRow } from "./strengthenState";

const EVENTS = [
  GameEvent.ItemListUpdate,
  GameEvent.ItemUpdate,
  GameEvent.RuneSlotUpdate,
  GameEvent.RuneAttrListUpdate,
  GameEvent.RuneSlotStrengthenResult,
] as const;

const COST_COLOR = "#FFFFFF";
const SHORTAGE_COLOR = "#FF4040";
/** The level springs at a success. */
const SPRING = { from: 1.4, sec: 0.25 };

/** The ring of slots with the level, boost, chance and cost of the picked one. */
@BindViewModel(RuneStrengthenViewModel)
export class RuneStrengthenView extends RuneViewBase<RuneStrengthenViewModel> {
  slotNode!: GameNode;
  lv!: Label;
  upTip!: Label;
  rate!: Label;
  costValue!: RichText;

  protected readonly failureText = "刷新符文强化失败:";

  onCreate(): void {
    this.listen(EVENTS, this.refreshView);
    // The same event also refreshes through EVENTS. This listener adds the spring, and does
    // nothing on an error or a ret other than 1.
    this.listen(GameEvent.RuneSlotStrengthenResult, ({ data, errorCode }) => {
      if (errorCode === 0 && data.ret === 1) popIn(this.lv.node, SPRING);
    });
    this.refreshView();
  }

  onClickStrengthen(): void {
    this.viewModel.strengthenSlot();
  }

  protected load(): Promise<void> {
    return this.viewModel.refreshSlotList();
  }

  protected render(): void {
    // Without an open slot the pick is undefined: the texts are emptied and no slot is marked as
    // active.
    const { slotList, selectedSlot: slot } = this.viewModel;
    drawSlots(this.slotNode, slotList, {
      redDotBase: RedDotType.Rune_3,
      activeSlotId: slot?.slotId,
      onTap: this.onClickSlot,
    });
    this.lv.text = slot?.lvText ?? "";
    this.upTip.text = slot?.upTipText ?? "";
    this.rate.text = slot?.rateText ?? "";
    const cost = slot?.isMaxLevel ? MAX_LEVEL_TEXT : (slot?.costRows.map(formatCostRichText).join("  ") ?? "");
    this.costValue.text = cost;
    // The text is empty when nothing is picked or the price holds no valid pair; the node is then
    // hidden.
    this.costValue.node.active = cost !== "";
  }

  private readonly onClickSlot = ({ slotId }: RuneSlotData): void => {
    if (this.viewModel.selectSlot(slotId)) this.render();
  };
}

/**
 * With 10 held of 16 needed, the 10 is red and the /16 white.
 */
function formatCostRichText({ have, cost, isEnough }: RuneStrengthenCostRow): string {
  return `<color=${isEnough ? COST_COLOR : SHORTAGE_COLOR}>${have}</color><color=${COST_COLOR}>/${cost}</color>`;
}

registerComponent("RuneStrengthenView", RuneStrengthenView, ["slotNode", "lv", "upTip", "rate", "costValue"]);
