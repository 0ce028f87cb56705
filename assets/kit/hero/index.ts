// What only the hero's and the talent screens share.
export { EquipCell } from "./EquipCell";
export { FramedHeroStage, HeroStage } from "./HeroStage";
export { SkillMedal, SkillSlotRow } from "./Skills";
