import { PlayerPrefService, REPEAT_ADD_POINT_TALENT_IDS, type TalentRow, TalentType } from "#data";
import { Context } from "#framework";

/** Where the player stands with one talent. */
export interface TalentState {
  lv: number;
  unlocked: boolean;
  /** One for each of `pre_id`. */
  preUnlockStates: boolean[];
  /** One active prerequisite is enough. */
  preUnlocked: boolean;
  /** Active, and not one of those that can be raised again. */
  isComplete: boolean;
  /** The next step is open and takes an advert. */
  awaitsAdvert: boolean;
}

export function getTalentLv(talentId: number): number {
  const talents = Context.requireService(PlayerPrefService).playerModel?.talentList;
  return talents?.find(({ base_id }) => base_id === talentId)?.lv ?? 0;
}

export function talentStateOf({ id, type, pre_id = [] }: TalentRow): TalentState {
  const lv = getTalentLv(id);
  const preUnlockStates = pre_id.map((before) => getTalentLv(before) > 0);
  const preUnlocked = pre_id.length === 0 || preUnlockStates.includes(true);
  return {
    lv,
    unlocked: lv > 0,
    preUnlockStates,
    preUnlocked,
    isComplete: lv > 0 && !REPEAT_ADD_POINT_TALENT_IDS.has(id),
    awaitsAdvert: preUnlocked && type === TalentType.Advert,
  };
}
