import { isNumeric, readNumber } from "../config/tableValues";
import type { RuneEffectData } from "./RuneSpecialEffect";

const PLACEHOLDER = "%s";
const UNITS_PER_PERCENT = 100;

/** By effect type: the first of these keys that holds a number is the one shown. */
const DISPLAY_KEYS = new Map<unknown, string[]>([
  ["add_attribute", ["value"]],
  ["buff", ["value", "value2"]],
  ["damage", ["damage_percent"]],
  ["extra_damage", ["damage_percent"]],
  ["extra_current_hp_damage", ["current_hp_percent"]],
  ["modify_summon", ["inherit_attack"]],
]);

/** The description with the effect's value in per cent for each "%s"; null without a text or without such a value. */
export function formatRuneSpecialDescription(
  description: unknown,
  effectData: Readonly<RuneEffectData> | null | undefined,
): string | null {
  const template = typeof description === "string" ? description.trim() : "";
  if (!template.includes(PLACEHOLDER)) return template || null;
  const value = DISPLAY_KEYS.get(effectData?.type)
    ?.map((key) => effectData?.[key])
    .find(isNumeric);
  return value === undefined ? null : template.replaceAll(PLACEHOLDER, `${readNumber(value) / UNITS_PER_PERCENT}%`);
}
