export { ArenaBattleController } from "./arena/ArenaBattleController";
export type { ArenaHost } from "./arena/ArenaHost";
export { MonsterAISystem } from "./control/MonsterAISystem";
export { PlayerAutoAttackSystem } from "./control/PlayerAutoAttackSystem";
export { PlayerAutoTargetSystem } from "./control/PlayerAutoTargetSystem";
export { PlayerInputSystem } from "./control/PlayerInputSystem";
export { DropItemSpawner } from "./drops/DropItemSpawner";
export { BattleHudController, type BattleHudRefs } from "./hud/BattleHudController";
export { BossHpBarSystem } from "./hud/BossHpBarSystem";
export { HudTopAnchor } from "./hud/HudTopAnchor";
export { WaveBarSystem } from "./hud/WaveBarSystem";
export { DeadEntityCleanupSystem } from "./outcome/DeadEntityCleanupSystem";
export { PlayerDeathSystem } from "./outcome/PlayerDeathSystem";
export type { StageTable } from "./waves/StagePlan";
export {
  normalizeSkillIdList,
  normalizeSoundName,
  preloadSkillAssets,
  resolveNormalAttackSkillIdSync,
} from "./waves/unitAssets";
export { WaveSpawnSystem } from "./waves/WaveSpawnSystem";
