export { clearAnimationResidue } from "./clearAnimationResidue";
export { EffectNodePool } from "./EffectNodePool";
export { resetTransform } from "./IdleNodes";
export {
  DEFAULT_ENEMY_SPINE_MODEL_ID,
  DEFAULT_ROLE_SPINE_MODEL_ID,
  SkeletonDataRegistry,
} from "./SkeletonDataRegistry";
export { setLayerRecursive } from "./setLayerRecursive";
export { UnitNodePool } from "./UnitNodePool";
export { DEFAULT_ENEMY_BAR_SPRITE, loadBarFrame, PLAYER_BAR_SPRITE, UnitNodePath } from "./unitPrefab";
