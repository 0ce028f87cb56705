export { DEFAULT_ENEMY_SPINE_MODEL_ID, SkeletonDataRegistry } from "#battle/world/nodes/SkeletonDataRegistry";
export { WING_APPEARANCE_POSITION } from "./configuredAttachments";
export { HeroPreview } from "./HeroPreview";
export { type RoleAppearance, RoleSpineAppearance } from "./RoleSpineAppearance";
