// The enums that client and server share. They come from their own files: the index of `src/data` loads the engine.
export { BattleAttributeId, BattleAttributeValueType } from "../src/data/constants/BattleAttribute";
export { ConstId } from "../src/data/constants/ConstId";
export { DungeonType } from "../src/data/constants/DungeonType";
export { ItemId } from "../src/data/constants/ItemId";
export { PosType } from "../src/data/constants/PosType";
export { ResourceId } from "../src/data/constants/ResourceId";
export { SysAdTimesId } from "../src/data/player/SysAdTimesId";
export { WelfareId, WelfareStatus } from "../src/data/player/WelfareId";
export { FuncOpenId } from "../src/data/unlocks/FuncOpenId";
export { RedPointId } from "../src/protocol/RedPointId";
