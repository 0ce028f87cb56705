import type {
  t_attr,
  t_dungeon,
  t_equip,
  t_equip_appearance,
  t_gem,
  t_gem_inlay,
  t_item,
  t_player_equip,
  t_privilege,
  t_relics,
  t_resource,
  t_rune,
  t_rune_slot,
  t_talent,
} from "#protocol";
import type { SysAdTimes, Welfare, Wing } from "./normalForms";

/**
 * The client's copy of what the server keeps about the player. Only the message handlers write it, through
 * `PlayerPrefService`. Readers change nothing and fetch a list again after each event, because a new one may have
 * taken its place. Records are stored as decoded: 64-bit ids in them stay `Long`.
 */
export interface IPlayerPrefModel {
  /** Every digit of the 64-bit id. */
  id: string;
  nickName: string;
  lv: number;
  base_hero_id: number;
  attr_list: t_attr[];
  /** The worn slots; the pieces themselves are in `equipList`. */
  equip_list: t_player_equip[];
  /** Combat power. */
  fight: number;
  sacrifice_lv: number;
  /** The current main stage; absent until the server has told it. */
  stage_id?: number;
  /** The highest stage whose reward has been claimed; absent until the server has told it. */
  stage_reward_base_id?: number;
  /** When each local timed refresh is due next. */
  nextLocTimeRfRecord: Record<string, number>;

  itemList: t_item[];
  /** All pieces that the player owns, worn ones too. */
  equipList: t_equip[];
  resourceList: t_resource[];
  gemList: t_gem[];
  gemInlayList: t_gem_inlay[];
  relicsList: t_relics[];
  runeList: t_rune[];
  runeSlotList: t_rune_slot[];
  runeBondIds: number[];
  runeAttrList: t_attr[];
  dungeonList: t_dungeon[];
  talentList: t_talent[];
  talentSkillList: number[];
  /** Ids of the open features. */
  funcOpenList: number[];
  sysAdTimesList: SysAdTimes[];
  /** Adverts watched in all. */
  sysAdTotalTimes: number;
  welfareList: Welfare[];
  privilegeList: t_privilege[];
  equipAppearanceWearIds: number[];
  equipAppearanceList: t_equip_appearance[];
  equipAppearanceSuitIds: number[];
  wingList: Wing[];
}
