/*
 * Turns a unit's attribute list into the rune effects it stands for, by following ids from
 * attribute to rune entry to buff. Each attribute counts once, at its highest level, and its
 * entry's numbers are grown to that level in a copy. A faulty entry yields a warning in place of
 * an effect and does not stop the others. Table values are untyped here, so each is checked or
 * converted as it is read.
 */
import { type AttributeRow, BuffType, type RuneSpecialEntryRow, type SkillBuffRow } from "#data";
import {
  getChanceDenominator,
  isNumeric,
  isRecord,
  readInteger,
  readNumber,
  readPositiveInteger,
} from "../config/tableValues";
import { copyEffectData, type RuneBuffConfig, type RuneEffectData, type RuneSpecialEffect } from "./RuneSpecialEffect";

/** Attributes as the server sends them; values may be 64-bit integers. */
export type AttributeList = readonly { readonly id?: unknown; readonly val?: unknown }[];

/** The columns of a table that are read here; their values are checked as they are read. */
type Columns<Row> = { readonly [Column in keyof Row]?: unknown };
type Rows<Row> = readonly Columns<Row>[] | null | undefined;

export interface ResolvedRuneEffects {
  effects: RuneSpecialEffect[];
  /** One for each attribute that was skipped because its entry is faulty. */
  warnings: string[];
}

const EFFECT_TYPES = ["add_attribute", "buff", "damage", "extra_damage", "extra_current_hp_damage", "modify_summon"];
const BUFF_TYPES = [
  BuffType.Attribute,
  BuffType.Dot,
  BuffType.Shield,
  BuffType.HpLossAttack,
  BuffType.ConditionalDamage,
  BuffType.Reflect,
];

/** The rune effects that an attribute list stands for, in order of first appearance. Changes none of its inputs. */
export function resolveRuneSpecialEffects(
  attrList: AttributeList | null | undefined,
  magicAttrs: Rows<AttributeRow>,
  specialEntries: Rows<RuneSpecialEntryRow>,
  buffEntries: Rows<SkillBuffRow>,
): ResolvedRuneEffects {
  const attributes = indexById(magicAttrs);
  const entries = indexById(specialEntries);
  const buffs = indexById(buffEntries);
  const result: ResolvedRuneEffects = { effects: [], warnings: [] };
  for (const [attributeId, level] of collectHighestLevels(attrList)) {
    // Attributes that point to no rune are ordinary ones and are passed over without a warning.
    const specialId = readPositiveInteger(attributes.get(attributeId)?.rune_special_id);
    if (specialId === 0) continue;
    const outcome = resolveEntry({ attributeId, specialId, level }, entries.get(specialId), buffs);
    if (typeof outcome === "string") result.warnings.push(outcome);
    else result.effects.push(outcome);
  }
  return result;
}

function indexById<Row extends { readonly id?: unknown }>(rows: readonly Row[] | null | undefined): Map<number, Row> {
  // Rows without a usable id all land on key 0, which is then removed. Of rows with the same id
  // the last one wins.
  const index = new Map(rows?.map((row) => [readPositiveInteger(row.id), row]));
  index.delete(0);
  return index;
}

function collectHighestLevels(attrList: AttributeList | null | undefined): Map<number, number> {
  const levels = new Map<number, number>();
  for (const attribute of attrList ?? []) {
    const id = readPositiveInteger(attribute.id);
    const level = readPositiveInteger(attribute.val);
    // Setting a key again keeps its place in the map, so a higher level found later does not
    // change the order of the effects. Levels that read as 0 are dropped.
    if (id > 0 && level > (levels.get(id) ?? 0)) levels.set(id, level);
  }
  return levels;
}

/** The effect, or the warning that says why there is none. */
function resolveEntry(
  owned: Pick<RuneSpecialEffect, "attributeId" | "specialId" | "level">,
  entry: Columns<RuneSpecialEntryRow> | undefined,
  buffs: Map<number, Columns<SkillBuffRow>>,
): RuneSpecialEffect | string {
  const where = `attr=${owned.attributeId}, special=${owned.specialId}`;
  if (!entry) return `符文特殊词条不存在: ${where}`;
  if (!isRecord(entry.effect_data)) return `符文特殊词条缺少 effect_data: ${where}`;
  const type = String(entry.effect_data.type ?? "");
  if (!EFFECT_TYPES.includes(type)) return `符文特殊词条 effect_data.type 不支持: ${where}, type=${type || "(empty)"}`;

  // A limit that reads as 0 means no limit. `level` keeps the owned level; only `effectiveLevel`
  // is capped.
  const effectiveLevel = Math.min(owned.level, readPositiveInteger(entry.limit) || owned.level);
  const effectData = grow(entry.effect_data, entry.growth_data, effectiveLevel);
  // Taken from the chance before growth, so that growing cannot move it to another scale. A base
  // of 900 is measured against 1000, and is held at 1000 however far it grows.
  const chanceDenominator = getChanceDenominator(entry.effect_data.chance);
  if (isNumeric(effectData.chance)) {
    effectData.chance = Math.min(chanceDenominator, Math.max(0, readNumber(effectData.chance)));
  }

  // The plain `id` field is taken for a buff id only in an effect of type "buff".
  const buffId = readPositiveInteger(effectData.buff_id) || (type === "buff" ? readPositiveInteger(effectData.id) : 0);
  // For other types a buff that is not found stays null and gives no warning.
  const buffConfig = readBuffConfig(buffId, buffs.get(buffId));
  if (type === "buff") {
    if (!buffConfig) return `符文特殊词条引用的 Buff 不存在: ${where}, buff=${buffId}`;
    const { buffType } = buffConfig;
    if (!BUFF_TYPES.includes(buffType))
      return `符文特殊词条 Buff 类型不支持: ${where}, buff=${buffId}, type=${buffType}`;
  }
  return {
    ...owned,
    effectiveLevel,
    triggerType: readInteger(entry.trigger_type),
    skillGroupId: readPositiveInteger(entry.skill_id),
    effectData,
    chanceDenominator,
    buffConfig,
  };
}

function grow(base: RuneEffectData, growth: unknown, level: number): RuneEffectData {
  const data = copyEffectData(base);
  for (const [key, step] of Object.entries(isRecord(growth) ? growth : {})) {
    // Level 1 leaves the base value. At level 4 a base of 10 with a step of 5 becomes 10 + 5 * 3 =
    // 25. A growth key that the base lacks, or holds no number for, is ignored.
    if (isNumeric(data[key]) && isNumeric(step)) data[key] = readNumber(data[key]) + readNumber(step) * (level - 1);
  }
  return data;
}

function readBuffConfig(id: number, row: Columns<SkillBuffRow> | undefined): RuneBuffConfig | null {
  if (!row) return null;
  return {
    id,
    buffKind: readInteger(row.buff_kind),
    buffType: readInteger(row.buff_type),
    attrId: readPositiveInteger(row.attr),
  };
}
