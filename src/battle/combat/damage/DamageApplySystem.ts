/*
 * Turns damage requests into lost health and announces what came of them. A request passes
 * invincibility, dodge and block in that order, then the attacker's runes and the target's
 * shields, and the health it really takes goes into the events that follow. Lifesteal and
 * reflection come next, then either a death or the settled event with stun and knockback.
 * Listeners run before emitSync returns, and a reflection is itself a new request, so one request
 * can run to its end inside another.
 */
import {
  BattleSystem,
  CastStateComponent,
  CombatEvent,
  type DamageInfo,
  DefenseComponent,
  HealthComponent,
  SkillTrigger,
  StatusEffectComponent,
  StatusEffectType,
  TransformComponent,
} from "#battle/world";
import { BattleAttributeId, clampBattleAttribute, RATIO_SCALE } from "#data";
import type { Entity } from "#ecs";
import { clock, random } from "#engine";
import { SkillConfigManager } from "../config/SkillConfigManager";
import { getRuneRuntime } from "../runes/RuneSpecialEffectComponent";
import { isHittable, requestTrueDamage } from "./CombatAPI";
import { heal } from "./heal";
import { getAttribute, getStatusSum, hasStatus } from "./unitAttributes";

/** The only place that lowers health. Its own events re-enter it, so it looks at the target anew after each. */
export class DamageApplySystem extends BattleSystem {
  override onInitialize(): void {
    this.listen(CombatEvent.DamageRequest, this.onDamageRequest);
  }

  private onDamageRequest(request: DamageInfo): void {
    const { events } = this.battle;
    const { sourceId, targetId } = request;
    const target = this.battle.findEntityById(targetId);
    // An id that finds nobody gives null, which isHittable refuses too. Leaving here uses up
    // neither a dodge roll nor a block.
    if (!isHittable(target) || hasStatus(target, StatusEffectType.INVINCIBLE)) return;
    if (rollDodge(target)) {
      events.emitSync(CombatEvent.Dodge, { sourceId, targetId });
      return;
    }
    if (consumeBlock(target)) return;
    const actualDamage = removeHealth(request, this.battle.findEntityById(sourceId), target);
    // A hit that the shields swallow whole ends here, with no applied event, lifesteal, reflection
    // or stun.
    if (actualDamage <= 0) return;

    // From here on the amount is the health really lost: a blow of 500 against 120 health counts
    // as 120 for lifesteal and reflection.
    const applied = { ...request, amountRaw: actualDamage };
    events.emitSync(CombatEvent.DamageApplied, applied);
    // Lifesteal goes before the reflection, since heal does nothing for an attacker whom the
    // reflection has killed.
    this.applyLifesteal(applied);
    this.reflect(applied, target);
    if (target.isDestroyed) return;
    if (!isHittable(target)) {
      events.emitSync(CombatEvent.Death, { sourceId, targetId });
      return;
    }

    events.emitSync(CombatEvent.RuneDamageSettled, { ...applied, actualDamage });
    // A listener may have dealt more damage, and a dead unit is neither stunned nor pushed.
    if (!isHittable(target)) return;
    applyHitStun(applied, target);
    applyKnockback(applied, target);
  }

  private applyLifesteal(applied: DamageInfo): void {
    if (applied.sourceId === applied.targetId || !this.isNormalAttackDamage(applied)) return;
    const attacker = this.battle.findEntityById(applied.sourceId);
    if (!attacker) return;
    const percent = getAttribute(attacker, BattleAttributeId.LifestealPercent);
    heal(this.battle, attacker, Math.floor((applied.amountRaw * percent) / RATIO_SCALE), attacker.id, applied.skillId);
  }

  /** The skill alone decides, so a burn or a reflection that carries a basic attack's id steals life too. */
  private isNormalAttackDamage({ skillId }: DamageInfo): boolean {
    return SkillConfigManager.instance.getOrPreload(skillId)?.triggerType === SkillTrigger.Basic;
  }

  private reflect(applied: DamageInfo, target: Entity): void {
    if (applied.suppressRuneSpecial) return;
    // Asked only after the check above, so rune damage does not draw on the reflect effect and two
    // reflecting units do not answer each other forever.
    const reflected = getRuneRuntime(target)?.consumeReflect(applied.amountRaw) ?? 0;
    const attacker = this.battle.findEntityById(applied.sourceId);
    if (reflected > 0 && attacker) requestTrueDamage(this.battle, target, attacker, reflected, applied.skillId);
  }
}

function rollDodge(target: Entity): boolean {
  const id = BattleAttributeId.DodgePercent;
  // dodgeRate is a fraction, while buffs count in parts of 10000: a rate of 0.2 with a buff of 500
  // makes 2500, which is a chance of 0.25 if the clamp leaves it alone.
  const base = (target.getComponent(DefenseComponent)?.dodgeRate ?? 0) * RATIO_SCALE;
  const rate = clampBattleAttribute(id, base + getStatusSum(target, id)) / RATIO_SCALE;
  return rate > 0 && random.next() < rate;
}

/** Only the first live block counts, and only at full strength. */
function consumeBlock(target: Entity): boolean {
  const block = target
    .getComponent(StatusEffectComponent)
    ?.effects.find((effect) => effect.type === StatusEffectType.BLOCK && effect.timeLeft > 0);
  if (!block || block.value < RATIO_SCALE) return false;
  // Spent but still in the list; the search above passes over it from now on because it asks for
  // time left.
  block.timeLeft = 0;
  return true;
}

/** Applies the attacker's rune bonus and the target's shields, and returns the health that was really lost. */
function removeHealth(request: DamageInfo, attacker: Entity | null, target: Entity): number {
  const health = target.getComponent(HealthComponent)!;
  // Taken before the hit lowers it, in parts of 10000: 650 of 1000 gives 6500.
  const healthShare = health.max > 0 ? (health.current * RATIO_SCALE) / health.max : 0;
  const attackerRunes = request.suppressRuneSpecial ? null : getRuneRuntime(attacker);
  const modified = attackerRunes?.modifyOutgoingDamage(request.amountRaw, healthShare) ?? request.amountRaw;
  const damage = getRuneRuntime(target)?.absorbDamage(modified).damage ?? Math.floor(modified);
  // Written as a negation so that NaN is refused as well as 0.
  if (!(damage > 0)) return 0;
  const before = health.current;
  health.current -= damage;
  health.clampCurrent();
  // The clamp takes the overkill away: 120 less 500 is raised to 0, so 120 is returned.
  return before - health.current;
}

/** A unit in the middle of a cast is not stunned by a hit. */
function applyHitStun({ hitstunTime, sourceId }: DamageInfo, target: Entity): void {
  if (hitstunTime <= 0 || target.getComponent(CastStateComponent)?.phase === "Casting") return;
  const status = target.getOrCreateComponent(StatusEffectComponent);
  status.addEffect(clock.now(), StatusEffectType.STUN, hitstunTime, 0, sourceId);
}

function applyKnockback({ knockbackForce, facingX }: DamageInfo, target: Entity): void {
  const position = target.getComponent(TransformComponent)?.position;
  // The force is a distance along x; facingX gives only the direction, and 0 means no push.
  if (position && knockbackForce > 0) position.x += knockbackForce * Math.sign(facingX);
}
