/*
 * Turns a raw buff row into a `SkillBuffData` and settles which runtime type the battle treats it
 * as. The columns are read first, since the type is inferred from the parsed buff type, attribute
 * and description. Whether the buff goes to opponents by default is then derived from the runtime
 * type on each access.
 */
import { BuffEffectPos, BuffKind, BuffType, SkillBuffRuntimeType } from "#data";
import type { RawRow } from "./RowCache";
import { readAssetName, readNumber } from "./tableValues";

/**
 * `parseSkillRow` looks for this id among a skill's buffs to find the stun duration.
 */
export const STUN_BUFF_ID = 1003;
export const DEFAULT_TICK_INTERVAL_SEC = 1;

/** A row of `base_skill_buff` as the battle reads it. */
export class SkillBuffData {
  id = 0;
  buffKind = 0;
  buffType = 0;
  attrId = 0;
  desc = "";
  effect = "";
  icon = "";
  pos = BuffEffectPos.None;
  runtimeType = SkillBuffRuntimeType.Unknown;

  /** Whether it goes to the caster's opponents when the skill names no target for it. */
  get defaultHarmful(): boolean {
    // Only attribute buffs consult `buffKind`; for the other types the runtime type alone decides.
    if (this.runtimeType === SkillBuffRuntimeType.Attribute) return this.buffKind === BuffKind.Harmful;
    return this.runtimeType === SkillBuffRuntimeType.Stun || this.runtimeType === SkillBuffRuntimeType.Dot;
  }
}

/** The change that an attribute buff makes: a harmful one always lowers. */
export const getSignedBuffValue = (buffKind: number, value: number): number =>
  buffKind === BuffKind.Harmful ? -Math.abs(value) : value;

const RUNTIME_TYPE_BY_BUFF_TYPE = new Map<number, SkillBuffRuntimeType>([
  [BuffType.Invincible, SkillBuffRuntimeType.Invincible],
  [BuffType.Stun, SkillBuffRuntimeType.Stun],
  [BuffType.Block, SkillBuffRuntimeType.Block],
  [BuffType.Dot, SkillBuffRuntimeType.Dot],
]);

/**
 * Tried from top to bottom: a description that contains several of these words takes the type of
 * the first entry that matches.
 */
const RUNTIME_TYPE_BY_DESCRIPTION: [RegExp, SkillBuffRuntimeType][] = [
  [/无敌/, SkillBuffRuntimeType.Invincible],
  [/眩晕/, SkillBuffRuntimeType.Stun],
  [/格挡/, SkillBuffRuntimeType.Block],
  [/灼烧|流血/, SkillBuffRuntimeType.Dot],
];

export function parseBuffRow(row: RawRow): SkillBuffData {
  const buff = new SkillBuffData();
  buff.id = readNumber(row.id);
  buff.buffKind = readNumber(row.buff_kind);
  buff.buffType = readNumber(row.buff_type);
  buff.attrId = readNumber(row.attr);
  buff.desc = String(row.desc ?? "");
  buff.effect = readAssetName(row.effect, "0", "a", "b");
  buff.icon = readAssetName(row.icon, "0", "a", "b");
  // A fraction is cut before the lookup, so 2.7 becomes 2. A number that the enum does not have
  // becomes `None`.
  const pos = Math.floor(readNumber(row.pos, BuffEffectPos.None));
  buff.pos = pos in BuffEffectPos ? pos : BuffEffectPos.None;
  buff.runtimeType = inferRuntimeType(buff);
  return buff;
}

function inferRuntimeType({ buffType, attrId, desc }: SkillBuffData): SkillBuffRuntimeType {
  const byType = RUNTIME_TYPE_BY_BUFF_TYPE.get(buffType);
  // The buff type outranks the attribute: a block buff that also names an attribute stays a block
  // buff.
  if (byType) return byType;
  if (attrId > 0) return SkillBuffRuntimeType.Attribute;
  // An attribute buff without an attribute id stays unknown, whatever its description says.
  if (buffType === BuffType.Attribute) return SkillBuffRuntimeType.Unknown;
  return RUNTIME_TYPE_BY_DESCRIPTION.find(([word]) => word.test(desc))?.[1] ?? SkillBuffRuntimeType.Unknown;
}
