/** What a skill buff does in battle, told from its row of `base_skill_buff`. */
export enum SkillBuffRuntimeType {
  Attribute = "attribute",
  Invincible = "invincible",
  Stun = "stun",
  Block = "block",
  Dot = "dot",
  Unknown = "unknown",
}
