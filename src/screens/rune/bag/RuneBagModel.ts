import { BattleAttributeId, UICommonService, WearAction } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, type Long } from "#protocol";
import { filterRuneBagItems, RuneBagTab, type RuneItemData } from "../shared/RuneItemData";
import { buildSlotList, type RuneSlotData } from "../shared/RuneSlotData";
import { ownedRunes, player, readRowsById, unwornOf } from "../shared/runeState";

const ATTR_DISPLAY_IDS = [BattleAttributeId.Attack, BattleAttributeId.Defense, BattleAttributeId.MaxHp];

/** The slots, the runes that are not worn, and the way of a rune into a slot and out of it. */
export class RuneBagModel extends ModelBase {
  runeDataList: RuneItemData[] = [];
  slotList: RuneSlotData[] = [];
  /** Attack, defence and life from runes. */
  attrTextList: string[] = [];
  currentTab = RuneBagTab.All;
  /** Where a rune goes that is worn without naming a slot. */
  activeSlotId = 0;
  /** Chosen in the detail popup; it waits for a tap on a slot. */
  pendingWearRuneData: RuneItemData | null = null;

  get bagDisplayList(): RuneItemData[] {
    return unwornOf(filterRuneBagItems(this.runeDataList, this.currentTab));
  }

  async refreshRuneList(): Promise<void> {
    const [runeRows, slotRows, attributes] = await Promise.all([
      readRowsById("base_rune"),
      readRowsById("base_rune_slot"),
      readRowsById("base_magic_attr"),
    ]);
    this.runeDataList = ownedRunes(runeRows);
    this.slotList = buildSlotList(slotRows, this.runeDataList);
    this.settleActiveSlot();
    this.attrTextList = ATTR_DISPLAY_IDS.map((id) => {
      const total = player().runeAttrList.find((entry) => entry.id === id)?.val;
      return Context.requireService(UICommonService).formatAttrValue(total, attributes[id]?.type);
    });
  }

  switchTab(tab: RuneBagTab): void {
    this.currentTab = tab;
  }

  selectSlot(slotId: number): void {
    const slot = this.slot(slotId);
    if (slot?.unlock) this.activeSlotId = slotId;
    else if (slot) this.showToast(slot.unlockText);
  }

  selectPendingWearRune(data: RuneItemData): boolean {
    if (data.isEquipped) return false;
    this.pendingWearRuneData = data;
    return true;
  }

  clearPendingWearRune(): void {
    this.pendingWearRuneData = null;
  }

  /** True when the request was sent. After a tap on a locked slot the rune goes on waiting. */
  wearPendingRuneToSlot(slotId: number): boolean {
    const slot = this.slot(slotId);
    if (!this.pendingWearRuneData || !slot) return false;
    this.selectSlot(slotId);
    if (!slot.unlock || !this.wearRune(this.pendingWearRuneData, slotId)) return false;
    this.clearPendingWearRune();
    return true;
  }

  /** A filled slot changes its rune. In place of a locked one the first free slot is taken. */
  wearRune(data: RuneItemData, slotId = this.activeSlotId): boolean {
    if (data.isEquipped) return false;
    const wanted = this.slot(slotId);
    const target = wanted?.unlock ? wanted : this.firstFreeSlot;
    if (!target) {
      this.showToast("没有可穿戴的符文孔位");
      return false;
    }
    send(WearAction.Wear, target.slotId, data.rune.id);
    return true;
  }

  takeOffRune(slotId: number): boolean {
    const slot = this.slot(slotId);
    if (!slot?.runeId) return false;
    const runeId = slot.runeData?.rune.id ?? player().runeSlotList.find((held) => held.slot_id === slotId)?.rune_id;
    send(WearAction.TakeOff, slotId, runeId);
    return true;
  }

  private slot(slotId: number): RuneSlotData | undefined {
    return this.slotList.find((slot) => slot.slotId === slotId);
  }

  private get firstFreeSlot(): RuneSlotData | undefined {
    return this.slotList.find(({ unlock, runeId }) => unlock && runeId === 0);
  }

  /** A filled slot stays active only while no open slot is free. */
  private settleActiveSlot(): void {
    const active = this.slot(this.activeSlotId);
    const free = this.firstFreeSlot;
    if (active?.unlock && !(free && active.runeId !== 0)) return;
    this.activeSlotId = (free ?? this.slotList.find(({ unlock }) => unlock))?.slotId ?? 0;
  }
}

function send(action_type: WearAction, slot_id: number, rune_id: Long | undefined): void {
  NetUtil.send(c2s_proto_id.c2s_rune_wear_or_take_off, { slot_id, rune_id, action_type });
}
