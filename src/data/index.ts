export * from "./constants/BattleAttribute";
export { BundleName } from "./constants/BundleName";
export { ConstId } from "./constants/ConstId";
export { DungeonName, DungeonType } from "./constants/DungeonType";
export { ItemId } from "./constants/ItemId";
export { getPosName, PosName, PosType } from "./constants/PosType";
export { ResourceId } from "./constants/ResourceId";
export { getRewardKind, RewardKind } from "./constants/RewardKind";
export * from "./constants/SkillBuff";
export { SkillBuffRuntimeType } from "./constants/SkillBuffRuntimeType";
export * from "./constants/Talent";
export { WearAction } from "./constants/WearAction";
export { AttributeItem, type AttributeLine, describeAttributes } from "./items/AttributeItem";
export { type Reward, RewardItem } from "./items/RewardItem";
export { compareKeys, type SortableReward, sortRewardsWithEquipRule } from "./items/sortRewardsWithEquipRule";
export { type IconOptions, UICommonService } from "./items/UICommonService";
export type { IPlayerPrefModel } from "./player/IPlayerPrefModel";
export type { SysAdTimes, Welfare, Wing } from "./player/normalForms";
export { PlayerPrefService, type SidebarStatus, type SysAdTimesState } from "./player/PlayerPrefService";
export { SysAdTimesId } from "./player/SysAdTimesId";
export { WelfareId, WelfareStatus } from "./player/WelfareId";
export { FightBanner } from "./ports";
export type * from "./rows";
export { DeviceService } from "./settings/DeviceService";
export { DefaultGamePrefModel, GamePrefService, type IGamePrefModel } from "./settings/GamePrefService";
export { SafeStorage, safeStorage } from "./settings/SafeStorage";
export { type AudioConfig, AudioService } from "./sound/AudioService";
export { type NumericLoopStage, resolveNumericLoopStage } from "./tables/BattleConfigResolver";
export {
  HERO_UPGRADE_RULES,
  type HeroUpgradeConfig,
  type HeroUpgradeKind,
  resolveHeroUpgradeConfig,
} from "./tables/HeroUpgradeConfigResolver";
export { type ITableModel, type ITableReader, type Table, TableReaderBase } from "./tables/ITableReader";
export { JsonReader } from "./tables/JsonReader";
export { type NumericLoopResult, readConstNumber, resolveNumericLoopId } from "./tables/NumericLoopResolver";
export { type RowsById, type TableReaderConfig, TableReaderService } from "./tables/TableReaderService";
export { LocalizationKeys } from "./texts/LocalizationKeys";
export { type LocalizationConfig, LocalizationService, type TextParams } from "./texts/LocalizationService";
export { LocalizedLabel } from "./texts/LocalizedLabel";
export { FuncOpenId, FuncOpenStatus } from "./unlocks/FuncOpenId";
export { type FuncOpenEntry, FuncOpenService } from "./unlocks/FuncOpenService";
