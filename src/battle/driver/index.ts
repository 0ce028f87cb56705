export type { BattleConfigTable, BattleResultParam, ReturnView } from "./BattleContext";
export { BattleEntry } from "./BattleEntry";
export { BattleRewardCollector } from "./BattleRewardCollector";
export { ECSManager } from "./ECSManager";
export { reopenViews } from "./reopenViews";
export type { GameScene } from "./scene/GameScene";
