export { HeroPreview } from "./HeroPreview";
export { type RoleAppearance, RoleSpineAppearance } from "./RoleSpineAppearance";
export { DEFAULT_ENEMY_SPINE_MODEL_ID, SkeletonDataRegistry } from "./SkeletonDataRegistry";
