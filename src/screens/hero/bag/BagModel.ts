import {
  BattleAttributeId,
  PlayerPrefService,
  sortRewardsWithEquipRule,
  TableReaderService,
  UICommonService,
} from "#data";
import { Context, LatestOnly, ModelBase, Observable } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, longToNumber, type t_equip } from "#protocol";
import { comparePower, wornEquips } from "../wornEquips";
import { type ItemData, itemDataOf } from "./ItemData";

const NOTHING_TO_BREAK = "没有装备可分解";

/** The worn pieces, the spare ones compared with them, and the hero's totals. */
export class BagModel extends ModelBase {
  readonly fightPower = new Observable(0);
  /** Attack, defence and maximum health. */
  readonly attr1Val = new Observable("0");
  readonly attr2Val = new Observable("0");
  readonly attr3Val = new Observable("0");
  readonly bagNumText = new Observable(0);
  /** By position. Each refresh of this and the next one notifies, also when nothing has changed. */
  readonly equipSlotEquipMap = new Observable<ReadonlyMap<number, t_equip>>(new Map());
  readonly bagDataList = new Observable<readonly ItemData[]>([]);

  private readonly listing = new LatestOnly();
  private isBreaking = false;

  private get player() {
    return Context.requireService(PlayerPrefService).playerModel;
  }

  /** The slots come before the list, which is compared with them. */
  refreshAll(): void {
    this.refreshFight();
    this.refreshAttr();
    this.refreshEquipSlots();
    this.refreshBagList();
  }

  refreshFight(): void {
    if (this.player) this.fightPower.value = this.player.fight;
  }

  async refreshAttr(): Promise<void> {
    if (!this.player) return;
    const totals = new Map(this.player.attr_list.map(({ id, val }) => [id, val]));
    const common = Context.requireService(UICommonService);
    const { Attack, Defense, MaxHp } = BattleAttributeId;
    [this.attr1Val.value, this.attr2Val.value, this.attr3Val.value] = await Promise.all(
      [Attack, Defense, MaxHp].map((id) => common.serializeAttrValue(id, totals.get(id))),
    );
  }

  refreshEquipSlots(): void {
    if (this.player) this.equipSlotEquipMap.value = wornEquips(this.player);
  }

  async refreshBagList(): Promise<void> {
    const { player } = this;
    if (!player) return;
    const isLatest = this.listing.begin();
    const rows = await Context.requireService(TableReaderService).readById("base_equip");
    if (!isLatest()) return;
    const wornIds = new Set(player.equip_list.map(({ id }) => longToNumber(id)));
    const rivalOf = ({ base_id = 0 }: t_equip) => this.equipSlotEquipMap.value.get(rows[base_id]?.position ?? 0);
    const spare = player.equipList.filter(({ id }) => !wornIds.has(longToNumber(id)));
    const list = await sortRewardsWithEquipRule(
      spare.map((equip) => itemDataOf(equip, comparePower(equip, rivalOf(equip)))),
    );
    if (!isLatest()) return;
    this.bagNumText.value = list.length;
    this.bagDataList.value = list;
  }

  /** The server decides which pieces go. */
  oneKeyBreakEquip(): void {
    if (!this.player) return;
    if (this.bagDataList.value.length === 0) {
      this.showToast(NOTHING_TO_BREAK);
      return;
    }
    this.isBreaking = true;
    NetUtil.send(c2s_proto_id.c2s_one_click_decompose_equip, {});
  }

  /** When the server keeps every piece no reward popup opens, so a toast answers the tap. */
  onBreakResult(hasSparedAll: boolean): void {
    if (this.isBreaking && hasSparedAll) this.showToast(NOTHING_TO_BREAK);
    this.isBreaking = false;
  }
}
