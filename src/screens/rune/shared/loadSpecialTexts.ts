import { formatRuneSpecialDescription, resolveRuneSpecialEffects } from "#battle/combat";
import { readTable } from "./runeState";

/**
 * The text of a special attribute at a level, or null when it has none.
 * @param template in place of the description of its special entry
 */
export type DescribeSpecial = (attrId: number, level: number, template?: string) => string | null;

export async function loadSpecialTexts(): Promise<DescribeSpecial> {
  const [attributes, entries, buffs] = await Promise.all([
    readTable("base_magic_attr"),
    readTable("base_rune_special_entry"),
    readTable("base_skill_buff"),
  ]);
  return (id, val, template) => {
    const [effect] = resolveRuneSpecialEffects([{ id, val }], attributes, entries, buffs).effects;
    if (!effect) return null;
    const desc = template ?? entries.find((entry) => entry.id === effect.specialId)?.desc;
    return formatRuneSpecialDescription(desc, effect.effectData);
  };
}
