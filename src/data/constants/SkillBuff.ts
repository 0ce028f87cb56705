/** `buff_kind` of `base_skill_buff`. */
export enum BuffKind {
  Beneficial = 0,
  Harmful = 1,
}

/** `buff_type` of `base_skill_buff`. Only runes use the types from 6 on. */
export enum BuffType {
  Attribute = 1,
  Invincible = 2,
  Stun = 3,
  Block = 4,
  Dot = 5,
  Shield = 6,
  HpLossAttack = 8,
  ConditionalDamage = 9,
  Reflect = 10,
}

/** Where on its carrier a buff is shown. */
export enum BuffEffectPos {
  None = -1,
  Center = 0,
  Head = 1,
  Foot = 2,
  Left = 3,
  Right = 4,
}
