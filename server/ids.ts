// The enums and constants that client and server share. They come from their own files, because the index of
// `src/data` loads the engine.
export { BattleAttributeId, BattleAttributeValueType, RATIO_SCALE } from "#data/constants/BattleAttribute";
export { ConstId } from "#data/constants/ConstId";
export { DungeonType } from "#data/constants/DungeonType";
export { ItemId } from "#data/constants/ItemId";
export { PosType } from "#data/constants/PosType";
export { ResourceId } from "#data/constants/ResourceId";
export { LoadoutAction, MAX_ACTIVE_SKILLS, MAX_PASSIVE_SKILLS, TalentType } from "#data/constants/Talent";
export { WearAction } from "#data/constants/WearAction";
export { SysAdTimesId } from "#data/player/SysAdTimesId";
export { WelfareId, WelfareStatus } from "#data/player/WelfareId";
export { FuncOpenId } from "#data/unlocks/FuncOpenId";
export { RedPointId } from "#protocol/RedPointId";
