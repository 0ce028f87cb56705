import {
  BattleAttributesComponent,
  CombatEvent,
  HealthComponent,
  MonsterAttackGrowthComponent,
  SceneEvent,
  SkillType,
  TargetType,
} from "#battle/world";
import { RATIO_SCALE } from "#data";
import { castLog } from "../casting/castLog";
import type { EffectRecord } from "../config/skillTraits";
import { MS_PER_SEC, readList, readNumber } from "../config/tableValues";
import { heal } from "../damage/heal";
import {
  executeConditionalDamageEffect,
  executeDamageEffect,
  executeFormulaDamageEffect,
  executePrefabDamageEffect,
} from "./damageEffects";
import { executeBuffData } from "./executeBuffData";
import { type SkillUse, scheduleSkillTask } from "./SkillUse";
import { resolveMeleeHit, resolveTarget } from "./skillTargets";
import { spawnEffectPrefab } from "./spawnEffectPrefab";

const effectHandlers = new Map<string, (use: SkillUse, effect: EffectRecord) => void>([
  ["summon", executeSummonEffect],
  ["damage", executeDamageEffect],
  ["damage_conditional", executeConditionalDamageEffect],
  ["damage_formula", executeFormulaDamageEffect],
  ["heal", executeHealEffect],
  // Only a mark: the skill's buff list is applied after all records.
  ["buff", () => {}],
  ["attribute", executeAttributeEffect],
]);

/** What a skill does that has nothing else to do: one hit on its target. */
const FALLBACK_EFFECT: EffectRecord = { type: "damage", is_single: 1 };

/** The impact of a basic attack: its effect entity, else a melee hit. A monster grows stronger only afterwards. */
export function executeBasicSkillImpact(use: SkillUse): void {
  const { caster, skill } = use;
  if (skill.effectPrefab) {
    spawnEffectPrefab(use, { collisionMode: skill.targetType === TargetType.SINGLE ? "single_target" : "all" });
  } else if (skill.skillType === SkillType.MELEE) {
    resolveMeleeHit(use);
  }
  caster.getComponent(MonsterAttackGrowthComponent)?.recordAttack();
}

/** The impact of an active or passive skill: its effect records in order, then its buffs. */
export function executeSkillEffects(use: SkillUse): void {
  const { scene, caster, skill } = use;
  scene.events.emitSync(CombatEvent.SkillExecuted, {
    casterId: caster.id,
    targetId: resolveTarget(use)?.id ?? 0,
    skillId: skill.id,
    skillGroupId: skill.skillId,
  });

  let isHandled = skill.buffData.length > 0;
  let isPrefabSpawned = false;
  for (const effect of skill.effectData) {
    // An earlier hit may have ended the scene.
    if (caster.isDestroyed) return;
    if (skill.effectPrefab && effect.type === "damage") {
      executePrefabDamageEffect(use, effect);
      isHandled = isPrefabSpawned = true;
    } else if (executeConfiguredEffect(use, effect)) {
      isHandled = true;
    }
  }
  if (skill.effectPrefab && !isPrefabSpawned) spawnEffectPrefab(use, { visualOnly: true });
  executeBuffData(use);
  if (!isHandled) executeDamageEffect(use, FALLBACK_EFFECT);
}

/** False for a record of no known type. */
function executeConfiguredEffect(use: SkillUse, effect: EffectRecord): boolean {
  const handler = effectHandlers.get(effect.type);
  if (handler) handler(use, effect);
  else if (effect.type) castLog.warn(`未支持的技能效果类型: skill=${use.skill.id}, type=${effect.type}`);
  return handler !== undefined;
}

/** Always heals the caster. Unlike all other times, its delay is milliseconds however small it is. */
function executeHealEffect(use: SkillUse, effect: EffectRecord): void {
  const { scene, caster, skill } = use;
  scheduleSkillTask(use, readNumber(effect.delay) / MS_PER_SEC, () => {
    const maxHp = caster.getComponent(HealthComponent)?.max ?? 0;
    const amount =
      effect.heal_type === "max_hp_percent"
        ? (maxHp * readNumber(effect.heal_percent)) / RATIO_SCALE
        : readNumber(effect.value);
    heal(scene, caster, Math.floor(amount), caster.id, skill.id);
  });
}

/** Lasts for the caster's life, and adds again with every execution. */
function executeAttributeEffect({ caster }: SkillUse, effect: EffectRecord): void {
  const values = readList(effect.values);
  if (values.length === 0) return;
  for (const [index, id] of readList(effect.ids).entries()) {
    caster.getOrCreateComponent(BattleAttributesComponent).addValue(readNumber(id), readNumber(values[index]));
  }
}

function executeSummonEffect({ scene, caster, skill }: SkillUse, effect: EffectRecord): void {
  scene.events.emitSync(SceneEvent.SummonRequest, { casterId: caster.id, skillId: skill.id, effect });
}
