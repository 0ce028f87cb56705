/*
 * Shows one equipment part in the overview and turns taps into a part page, an advert or a hint.
 * `init` refills the whole row and keeps the part for the tap handlers, so it has to run before a
 * tap can be answered.
 */
import { Component, type GameNode, type Label, registerComponent } from "#engine";
import { openScreen, toast, ViewKeys } from "#framework";
import type { BareIcon } from "../BareIcon";
import { bindRedDot, fillSockets, type SocketTaps } from "../GemSocket";
import { SocketUnlocker } from "../SocketUnlocker";
import type { GemInlayListPartData } from "./GemInlayListModel";

/**
 * Needs nothing but a part number, so it serves an open socket as well as the part itself.
 */
const openGemInlayView = ({ posType }: { posType: number }) => openScreen(ViewKeys.GemInlayView, { pos_type: posType });

/** One equipment part in the overview: the worn piece, the set-effect line and the sockets. */
export class GemPartRow extends Component {
  posName!: Label;
  equipIcon!: BareIcon;
  attrInfo!: GameNode;
  attrLabel!: Label;
  posInfo!: GameNode;
  /** Covers the sockets while none is unlocked. */
  lock!: GameNode;
  lockLabel!: Label;
  redPoint!: GameNode;

  /**
   * Made once for the row, so all its sockets share one unlocker and its advert gate.
   */
  private readonly socketTaps: SocketTaps = {
    onClickSlot: openGemInlayView,
    onClickLock: new SocketUnlocker("gem_inlay_list_unlock_slot").onClickLock,
  };
  private part!: GemInlayListPartData;

  init(part: GemInlayListPartData): void {
    this.part = part;
    this.posName.text = part.posName;
    this.equipIcon.show(part.equipBaseId);
    // Hides the line's whole node, not just its text, while the part holds no gem.
    this.attrInfo.active = part.attrText !== "";
    this.attrLabel.text = part.attrText;
    this.lock.active = part.locked;
    this.lockLabel.text = part.lockText;
    bindRedDot(this.redPoint, part.posType);
    fillSockets(this.posInfo, part.slots, this.socketTaps);
  }

  onClickPart(): void {
    // With no piece worn the id is 0 and the tap does nothing.
    if (this.part.equipBaseId) openGemInlayView(this.part);
  }

  onClickLock(): void {
    // The cover only tells the stage; even an advert socket beneath it can't be opened before the
    // part is.
    toast(this.part.lockText);
  }
}

registerComponent("GemPartRow", GemPartRow, [
  "posName",
  "equipIcon",
  "attrInfo",
  "attrLabel",
  "posInfo",
  "lock",
  "lockLabel",
  "redPoint",
]);
