import { PlayerPrefService, ResourceId, type RowsById, TableReaderService, type TalentRow, TalentType } from "#data";
import { Context, ModelBase } from "#framework";
import { type Loadout, readLoadout } from "../skills";
import { TalentRequests } from "../TalentRequests";
import { getTalentLv, type TalentState, talentStateOf } from "../talentState";

/** With this talent the attribute talents can be reset. */
const RESET_UNLOCK_TALENT_ID = 400026;

export interface TalentNodeData extends TalentState {
  cfg: TalentRow;
  /** From 1, in the order of the ids. */
  index: number;
  talentName: string;
  /** Points can be spent on it now. */
  isAffordable: boolean;
}

/** An attribute talent is named with its bonus so far, such as "力量+12%". */
function getTalentName({ name, reset, attr_list }: TalentRow, lv: number, attrs: RowsById<"base_magic_attr">): string {
  if (reset !== 1 || !attr_list?.length) return name;
  const [attrId, perLevel] = attr_list[0];
  const value = perLevel * lv;
  return `${name}+${attrs[attrId]?.type === 1 ? `${value / 100}%` : value}`;
}

/** The talent table joined with the player's talents, points and carried skills. */
export class TalentModel extends ModelBase {
  talentList: TalentNodeData[] = [];
  talentPoint = 0;
  loadout: Loadout = { activeEquipList: [], passiveEquipList: [] };

  readonly requests = new TalentRequests();

  async refreshAll(): Promise<void> {
    const tables = Context.requireService(TableReaderService);
    const [rows, attrs, loadout] = await Promise.all([
      tables.read("base_talent"),
      tables.readById("base_magic_attr"),
      readLoadout(),
    ]);
    this.loadout = loadout;
    this.talentPoint = Context.requireService(PlayerPrefService).getResourceAmount(ResourceId.TalentPoint);
    this.talentList = rows.map((cfg, place) => {
      const state = talentStateOf(cfg);
      const takesPoints = state.preUnlocked && !state.isComplete && cfg.type === TalentType.Points;
      const isAffordable = takesPoints && this.talentPoint >= cfg.cost;
      return { ...state, cfg, index: place + 1, talentName: getTalentName(cfg, state.lv, attrs), isAffordable };
    });
  }

  isResetUnlocked(): boolean {
    return getTalentLv(RESET_UNLOCK_TALENT_ID) > 0;
  }
}
