import { type GemInlayEffectRow, type GemInlayPosRow, type IPlayerPrefModel, TableReaderService } from "#data";
import { Context } from "#framework";
import { longEquals } from "#protocol";
import { type GemRows, readGemRows } from "../ownedGems";

/** `unlock_type` of the sockets that an advert opens; the others open with the stages. */
export const UNLOCK_BY_ADVERT = 2;

export interface InlayTables {
  /** By part, then by index. */
  sockets: GemInlayPosRow[];
  /** The set effects, sorted by the total gem level that they need. */
  effects: GemInlayEffectRow[];
  gems: GemRows;
}

export interface GemInlaySlotData {
  posType: number;
  index: number;
  unlockType: number;
  unlocked: boolean;
  /** 0 when the socket is empty or its gem has no row. A locked socket may hold a gem too. */
  gemBaseId: number;
  gemName: string;
  gemLv: number;
}

export interface GemInlayEffectData {
  /** The total gem level from which it acts. */
  totalLvText: string;
  desc: string;
  active: boolean;
}

/** One equipment part with its sockets. */
export interface GemPart {
  posType: number;
  /** The worn piece; 0 for none. */
  equipBaseId: number;
  totalGemLv: number;
  slots: GemInlaySlotData[];
  /** Ascending; every one up to the total is reached. */
  effects: GemInlayEffectData[];
}

const thresholdOf = (effect: GemInlayEffectRow): number => effect.total_lv?.[0] ?? 0;

export async function readInlayTables(): Promise<InlayTables> {
  const tables = Context.requireService(TableReaderService);
  const [sockets, effects, gems] = await Promise.all([
    tables.read("base_gem_inlay_pos"),
    tables.read("base_gem_inlay_effect"),
    readGemRows(),
  ]);
  sockets.sort((a, b) => a.pos_type - b.pos_type || a.index - b.index);
  effects.sort((a, b) => thresholdOf(a) - thresholdOf(b));
  return { sockets, effects, gems };
}

export const socketRowsOf = ({ sockets }: InlayTables, posType: number): GemInlayPosRow[] =>
  sockets.filter(({ pos_type }) => pos_type === posType);

export function describePart(player: IPlayerPrefModel, tables: InlayTables, posType: number): GemPart {
  const slots = socketRowsOf(tables, posType).map((row) => createSlotData(player, tables.gems, row));
  const totalGemLv = slots.reduce((total, { gemLv }) => total + gemLv, 0);
  const effects = tables.effects
    .filter(({ pos_type }) => pos_type === posType)
    .map((row) => ({
      totalLvText: String(thresholdOf(row)),
      desc: row.desc ?? "",
      active: totalGemLv >= thresholdOf(row),
    }));
  return { posType, equipBaseId: getWearEquipBaseId(player, posType), totalGemLv, slots, effects };
}

function createSlotData({ gemInlayList }: IPlayerPrefModel, gems: GemRows, row: GemInlayPosRow): GemInlaySlotData {
  const record = gemInlayList.findLast(({ pos_type, index }) => pos_type === row.pos_type && index === row.index);
  const gem = gems[record?.base_id ?? 0];
  return {
    posType: row.pos_type,
    index: row.index,
    unlockType: row.unlock_type ?? 0,
    unlocked: (record?.unlock ?? 0) > 0,
    gemBaseId: gem?.id ?? 0,
    gemName: gem?.name ?? "",
    gemLv: gem?.lv ?? 0,
  };
}

function getWearEquipBaseId({ equip_list, equipList }: IPlayerPrefModel, posType: number): number {
  const worn = equip_list.find(({ pos }) => pos === posType)?.id;
  return (worn && equipList.find(({ id }) => longEquals(id, worn))?.base_id) || 0;
}
