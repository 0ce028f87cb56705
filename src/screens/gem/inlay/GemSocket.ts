/*
 * Draws one gem socket and sends its taps to the handler for open or for locked sockets. A
 * container's rows are filled through `fillSockets`, which calls `init` on each again at every
 * refresh, so a socket compares the new data with what it showed before. The red-dot binding also
 * serves whole parts.
 */
import { BundleName } from "#data";
import { Component, type GameNode, type Label, registerComponent, type Sprite } from "#engine";
import { fillRows, loadPicture, popIn, RedDot, RedDotType } from "#framework";
import type { BareIcon } from "./BareIcon";
import { type GemInlaySlotData, UNLOCK_BY_ADVERT } from "./gemParts";

export interface SocketTaps {
  onClickSlot(slot: GemInlaySlotData): void;
  onClickLock(slot: GemInlaySlotData): void;
}

/** One socket: its gem, or the padlock or advert sign that closes it. */
export class GemSocket extends Component {
  icon!: BareIcon;
  gemName!: Label;
  lock!: Sprite;
  redPoint!: GameNode;

  private slot!: GemInlaySlotData;
  private taps!: SocketTaps;

  init(slot: GemInlaySlotData, taps: SocketTaps): void {
    // A locked socket may hold a gem, but its icon stays hidden.
    const gem = slot.unlocked ? slot.gemBaseId : 0;
    // Must be worked out before `this.slot` is replaced and `show` changes `shownId`. The first
    // fill and a change to another part don't animate; a different gem in the same part does.
    const isNewGem = this.slot?.posType === slot.posType && gem !== 0 && gem !== this.icon.shownId;
    this.slot = slot;
    this.taps = taps;
    this.icon.show(gem);
    if (isNewGem) popIn(this.icon.node);
    this.gemName.text = slot.gemName;
    this.lock.node.active = !slot.unlocked;
    if (!slot.unlocked) {
      const sign = slot.unlockType === UNLOCK_BY_ADVERT ? "icon_guanggao" : "icon_suoding";
      loadPicture(this.lock, BundleName.Common, `texture/${sign}`, "keep");
    }
    bindRedDot(this.redPoint, slot.posType, slot.index);
  }

  onClick(): void {
    if (this.slot.unlocked) this.taps.onClickSlot(this.slot);
    else this.taps.onClickLock(this.slot);
  }
}

export function fillSockets(container: GameNode, slots: GemInlaySlotData[], taps: SocketTaps): void {
  fillRows(container, slots, (node, slot) => node.getComponent(GemSocket)!.init(slot, taps));
}

/** @param index of the socket; 0 for the part itself */
export function bindRedDot(node: GameNode, posType: number, index = 0): void {
  const badge = node.ensureComponent(RedDot);
  // Each part has a block of ten types, offset 0 for the part and the rest for its sockets: part
  // 2, socket 3 lies 10 + 3 = 13 above Gem_Inlay1.
  const type = RedDotType.Gem_Inlay1 + 10 * (posType - 1) + index;
  if (!badge.types.includes(type)) badge.types = [type];
  badge.refresh();
}

registerComponent("GemSocket", GemSocket, ["icon", "gemName", "lock", "redPoint"]);
