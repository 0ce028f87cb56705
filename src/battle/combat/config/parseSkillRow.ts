/*
 * Builds a `SkillData` from a raw skill row, tolerating missing and malformed columns. The effect
 * and buff lists are read first, because damage, bullet speed and stun are drawn from their
 * records. Skill type and target type come last, as they are inferred from fields already filled
 * in. Durations leave here in seconds.
 */
import { SkillData, SkillTrigger, SkillType, TargetType, UnitAnimationName } from "#battle/world";
import { RATIO_SCALE, type SkillBuffRecord, type SkillEffectRecord } from "#data";
import type { RawRow } from "./RowCache";
import { STUN_BUFF_ID } from "./SkillBuffData";
import { isRecord, MS_PER_SEC, readAssetName, readList, readNumber, readPositive, readText } from "./tableValues";

const ACTIVE_EFFECT_TYPES = ["summon", "buff", "attribute"];
const SELF_EFFECT_TYPES = ["attribute", "buff", "heal"];

/** Malformed columns take their defaults; nothing here fails. */
export function parseSkillRow(row: RawRow): SkillData {
  const skill = new SkillData();
  // Entries that are not plain records are dropped here, so the helpers below can read keys
  // without checking.
  skill.effectData = readList<SkillEffectRecord>(row.effect_data).filter(isRecord);
  skill.buffData = readList<SkillBuffRecord>(row.buff_data).filter(isRecord);
  skill.id = readNumber(row.id);
  skill.icon = readText(row.icon);
  skill.sound = readAssetName(row.sound, "0");
  // A missing or zero `skill_id` falls back to the row's own id.
  skill.skillId = readNumber(row.skill_id) || skill.id;
  skill.triggerType = readNumber(row.trigger_type);
  skill.triggerParam = readNumber(row.trigger_param);
  skill.cooldown = readPositive(row.cd) / MS_PER_SEC;
  skill.damageMultiplier = [extractDamageMultiplier(skill)];
  skill.range = extractRange(row);
  skill.effectPrefab = readAssetName(row.effect, "0", "a");
  // Only 1 selects the other spawn mode; a value such as 2 becomes 0.
  skill.effectSpawn = readNumber(row.effect_spwan) === 1 ? 1 : 0;
  skill.stunSecond = extractStunSecond(skill);
  skill.actionNames = extractActionNames(row);
  skill.actionName = skill.actionNames[0] ?? "";
  skill.bulletSpeed = extractBulletSpeed(row, skill);
  skill.hitStopArgs = readList(row.hit_stop_args).map((value) => readNumber(value));
  // Needs `triggerType`, `effectPrefab`, `bulletSpeed` and the effects, so it must stay below
  // them.
  skill.skillType = inferSkillType(row, skill);
  skill.targetType = inferTargetType(skill);
  return skill;
}

const effectTypesOf = (skill: SkillData): string[] => skill.effectData.map(({ type }) => String(type ?? ""));

function inferSkillType(row: RawRow, skill: SkillData): SkillType {
  // The comparison is strict: only the number 0 makes a skill passive, and it does so even when
  // the trigger type is active. The text "0" goes on to the checks below.
  if (row.is_active_skill === 0) return SkillType.PASSIVE;
  if (skill.triggerType === SkillTrigger.Active) return SkillType.ACTIVE;
  const isActiveEffect = (type: string) => ACTIVE_EFFECT_TYPES.includes(type) || type.includes("aoe");
  if (effectTypesOf(skill).some(isActiveEffect)) return SkillType.ACTIVE;
  return skill.effectPrefab && skill.bulletSpeed > 0 ? SkillType.PROJECTILE : SkillType.MELEE;
}

function inferTargetType(skill: SkillData): TargetType {
  // The first effect that decides wins: "damage", "heal", "aoe_x" gives `SELF`, because "damage"
  // decides nothing and "heal" comes before the area effect.
  for (const type of effectTypesOf(skill)) {
    if (type.includes("aoe")) return TargetType.CIRCLE;
    if (SELF_EFFECT_TYPES.includes(type)) return TargetType.SELF;
  }
  return TargetType.SINGLE;
}

/**
 * Zero and unreadable values are skipped: percentages of 0 and 45000 give 45000, hence a damage
 * multiplier of 4.5.
 */
function firstPositive(skill: SkillData, key: string): number | undefined {
  return skill.effectData.map((effect) => readNumber(effect[key])).find((value) => value > 0);
}

function extractDamageMultiplier(skill: SkillData): number {
  return (firstPositive(skill, "damage_percent") ?? RATIO_SCALE) / RATIO_SCALE;
}

function extractBulletSpeed(row: RawRow, skill: SkillData): number {
  // The row's own column goes before the effect records; with neither, the speed is 0.
  return readPositive(row.bullet_speed, firstPositive(skill, "bullet_speed"));
}

function extractRange(row: RawRow): number {
  // A `cast_range` of 0 counts as absent, so `range` takes over.
  return readPositive(row.cast_range, readPositive(row.range));
}

function extractStunSecond(skill: SkillData): number {
  // Only the first stun record counts; its 2000 milliseconds become 2 seconds.
  const stun = skill.buffData.find((buff) => readNumber(buff.id) === STUN_BUFF_ID);
  return readPositive(stun?.duration) / MS_PER_SEC;
}

function extractActionNames(row: RawRow): string[] {
  const known: string[] = Object.values(UnitAnimationName);
  // The column may hold one name or nested lists of names. Names that no unit animation has are
  // dropped, and the order is kept, since the first becomes `actionName`.
  return [row.action_name]
    .flat(Number.POSITIVE_INFINITY)
    .filter((name) => typeof name === "string")
    .map((name) => name.trim())
    .filter((name) => known.includes(name));
}
