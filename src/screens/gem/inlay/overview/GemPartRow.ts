import { Component, type GameNode, type Label, registerComponent } from "#engine";
import { openScreen, toast, ViewKeys } from "#framework";
import type { BareIcon } from "../BareIcon";
import { bindRedDot, fillSockets, type SocketTaps } from "../GemSocket";
import { unlockSocket } from "../unlockSocket";
import type { GemInlayListPartData } from "./GemInlayListModel";

const openGemInlayView = ({ posType }: { posType: number }) => openScreen(ViewKeys.GemInlayView, { pos_type: posType });

const SOCKET_TAPS: SocketTaps = {
  onClickSlot: openGemInlayView,
  onClickLock: (slot) => unlockSocket(slot, "gem_inlay_list_unlock_slot"),
};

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

  private part!: GemInlayListPartData;

  init(part: GemInlayListPartData): void {
    this.part = part;
    this.posName.text = part.posName;
    this.equipIcon.show(part.equipBaseId);
    this.attrInfo.active = part.attrText !== "";
    this.attrLabel.text = part.attrText;
    this.lock.active = part.locked;
    this.lockLabel.text = part.lockText;
    bindRedDot(this.redPoint, part.posType);
    fillSockets(this.posInfo, part.slots, SOCKET_TAPS);
  }

  onClickPart(): void {
    if (this.part.equipBaseId) openGemInlayView(this.part);
  }

  onClickLock(): void {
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
