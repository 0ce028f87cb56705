import { BundleName } from "#data";
import { Component, type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { fillRows, loadPicture, type RedDot, type RedDotType } from "#framework";
import { drawRuneIcon } from "./RuneItem";
import type { RuneSlotData } from "./RuneSlotData";

/** What differs between the rings of the bag and of the strengthening page. */
interface RingOptions {
  /** The badge of a slot watches this id plus the slot's. */
  redDotBase: RedDotType;
  /** The slot that is marked as active. */
  activeSlotId?: number;
  /** A rune waits for a slot: every open one is marked. */
  isRunePending?: boolean;
  onTap(slot: RuneSlotData): void;
}

/** Shows the slots as copies of the first child of `ring`. */
export function drawSlots(ring: GameNode, slots: readonly RuneSlotData[], options: RingOptions): void {
  fillRows(ring, slots, (node, slot) => node.getComponent(RuneSlot)!.show(slot, options));
}

/** One slot of the ring, with the rune in it. */
export class RuneSlot extends Component {
  bg!: Sprite;
  icon!: GameNode;
  add!: GameNode;
  lock!: GameNode;
  selected!: GameNode;
  selet!: GameNode;
  lvBg!: GameNode;
  lv!: Label;
  redDot!: RedDot;

  private tap: (() => void) | null = null;

  show(slot: RuneSlotData, { redDotBase, activeSlotId, isRunePending = false, onTap }: RingOptions): void {
    const { slotId, lv, unlock, runeData } = slot;
    [this.node.x, this.node.y] = slot.pos;
    loadPicture(this.bg, BundleName.UI, `Rune/texture/${slot.bgName}`, "keep");
    this.icon.active = runeData !== undefined;
    if (runeData) drawRuneIcon(this.icon, runeData, { bg: false });
    this.add.active = unlock && !runeData;
    this.lock.active = !unlock;
    this.selected.active = slotId === activeSlotId;
    this.selet.active = unlock && isRunePending;
    this.lvBg.active = lv > 0;
    this.lv.text = lv > 0 ? String(lv) : "";
    this.redDot.types = [redDotBase + slotId];
    this.redDot.refresh();
    this.tap = () => onTap(slot);
  }

  onClickSlot(): void {
    this.tap?.();
  }
}

registerComponent("RuneSlot", RuneSlot, ["bg", "icon", "add", "lock", "selected", "selet", "lvBg", "lv", "redDot"]);
