/*
 * Computes a damage formula in two steps: known names are replaced by the units' numbers, then the
 * arithmetic that remains is evaluated, with negative results raised to 0.
 */
import { HealthComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { castLog } from "../casting/castLog";
import { CombatAPI } from "./CombatAPI";
import { evaluateArithmetic } from "./evaluateArithmetic";

const ARITHMETIC_ONLY = /^[\d+\-*/().\s]+$/;

/** The raw damage that a formula of the skill table gives; 0 for every formula that cannot be worked out. */
export function evaluateDamageFormula(caster: Entity, target: Entity, formula: string): number {
  const attack = String(CombatAPI.getEffectiveAttackPower(caster));
  const health = target.getComponent(HealthComponent);
  const text = formula
    .replaceAll("caster.attack", attack)
    .replaceAll("caster.max_hp", String(caster.getComponent(HealthComponent)?.max ?? 0))
    .replaceAll("target.hp_percent", String(health && health.max > 0 ? health.current / health.max : 0))
    .replaceAll("base_damage", attack);
  // A name that is not known leaves letters or an underscore behind: at 1000 attack,
  // caster.attack_speed has become "1000_speed" and gives 0 without a warning.
  if (!ARITHMETIC_ONLY.test(text)) return 0;
  try {
    const value = evaluateArithmetic(`(${text})`);
    return Number.isFinite(value) ? Math.max(0, value) : 0;
  } catch (error) {
    castLog.warn(`伤害公式解析失败: ${formula}`, error);
    return 0;
  }
}
