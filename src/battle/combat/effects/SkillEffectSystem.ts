/*
 * Carries a skill's effect entity through its frames until its node is released. The caster is
 * looked up first, since both the time stop check and the later hit check depend on it. An update
 * then goes through end of life, movement, hit delay and hits, in that order. The boxes and the
 * candidate list are shared by all effects, so their contents hold for one check only.
 */
import {
  BattleSystem,
  BattleTimeStop,
  destroyAndRecycle,
  EffectAnimationComponent,
  EffectNodePool,
  NodeComponent,
  resolveCachedEntity,
  type SkillData,
  SkillEffectComponent,
  TransformComponent,
} from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import { Box, isValid } from "#engine";
import { getDamageFactor } from "../config/skillTraits";
import { Aabb, getBodyHalfWidth, getBodyHeight } from "../damage/bodyGeometry";
import { CombatAPI, isHittable } from "../damage/CombatAPI";
import { collectCandidatesAround, getAliveHostiles, getHostileTag } from "./skillTargets";

/** Ages and moves the effect entities of skills, lets each hit an opponent once, and returns their nodes to the pool. */
export class SkillEffectSystem extends BattleSystem {
  /**
   * Filled once by checkHits and then read by canHit for each candidate; unitBox is overwritten
   * for each unit.
   */
  private readonly effectBox = new Aabb();
  private readonly unitBox = new Aabb();
  private readonly candidates: Entity[] = [];

  constructor() {
    super([SkillEffectComponent, TransformComponent, NodeComponent]);
  }

  override process(entities: readonly Entity[]): void {
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const effect = entity.getComponent(SkillEffectComponent);
      // A paused effect skips its whole update, so lifetime, flight and hit delay stand still
      // together.
      if (effect && !BattleTimeStop.shouldPauseEntity(this.resolveCaster(effect))) this.updateEffect(entity, effect);
    }
  }

  private updateEffect(entity: Entity, effect: SkillEffectComponent): void {
    const dt = ecsTime.delta;
    const hasFinished = effect.destroyOnAnimationFinished && entity.getComponent(EffectAnimationComponent)?.finished;
    effect.lifeTimeLeft -= dt;
    // Comes before movement and hits, so an effect deals nothing in the frame in which it ends.
    if (hasFinished || effect.lifeTimeLeft <= 0) {
      releaseEffectEntity(entity, effect);
      return;
    }
    // Flight follows the effect's own facingX, not the caster's. With speed 800, facingX -1 and a
    // frame of 0.02 s, x changes by -16.
    if (effect.movementType === "projectile" && effect.speed > 0) {
      entity.getComponent(TransformComponent)!.position.x += effect.facingX * effect.speed * dt;
    }
    if (!effect.hitDetectionEnabled) return;
    // The clamp makes the comparison with 0 exact: 0.01 s left in a frame of 0.016 s gives 0, and
    // hits are checked in that same frame.
    effect.hitDelayLeftSec = Math.max(0, effect.hitDelayLeftSec - dt);
    if (effect.hitDelayLeftSec === 0) this.checkHits(entity, effect);
  }

  private checkHits(entity: Entity, effect: SkillEffectComponent): void {
    const { skillData, casterEntity: caster } = effect;
    // An effect without skill data or a caster id hits nobody but lives out its time, while one
    // whose caster is gone is released below.
    if (!skillData || effect.casterId <= 0) return;
    if (!caster) {
      releaseEffectEntity(entity, effect);
      return;
    }
    if (!getEffectBBox(entity, this.effectBox)) return;
    const tag = getHostileTag(caster);
    const nearby = collectCandidatesAround(this.battle, tag, this.effectBox, this.candidates);
    // With nobody found nearby, all living hostiles are tried; canHit still compares the boxes, so
    // this widens the search and not the reach.
    const candidates = nearby.length > 0 ? nearby : getAliveHostiles(this.battle, tag);
    for (let i = 0; i < candidates.length; i++) {
      const unit = candidates[i]!;
      if (!this.canHit(effect, unit)) continue;
      this.hit(effect, skillData, caster, unit);
      // The hit may have ended the scene; the component then belongs to the pool.
      if (entity.isDestroyed) return;
      if (!effect.destroyOnHit) continue;
      releaseEffectEntity(entity, effect);
      return;
    }
  }

  private canHit(effect: SkillEffectComponent, unit: Entity): boolean {
    if (!isHittable(unit) || (effect.hitOnce && effect.hitSet.has(unit.id))) return false;
    // Without a target id, a single_target effect may hit anyone it touches.
    const isLockedOn = effect.collisionMode === "single_target" && effect.targetEntityId > 0;
    if (isLockedOn && unit.id !== effect.targetEntityId) return false;
    return getEntityBBox(unit, this.unitBox)?.overlaps(this.effectBox) ?? false;
  }

  private hit(effect: SkillEffectComponent, skill: SkillData, caster: Entity, unit: Entity): void {
    // Recorded before the damage, because the hit may end the scene and the component must not be
    // written to afterwards.
    effect.hitSet.add(unit.id);
    if (effect.attackPowerSnapshot <= 0) {
      CombatAPI.applyHit(this.battle, caster, unit, skill);
      return;
    }
    // A snapshot of 100 with a factor of 2.5 and a base damage of 20 gives 270, whatever the
    // caster's attack is by now.
    const raw = effect.attackPowerSnapshot * getDamageFactor(skill, effect.effectConfig) + skill.baseDamage;
    CombatAPI.applyRawHit(this.battle, caster, unit, skill, raw);
  }

  private resolveCaster(effect: SkillEffectComponent): Entity | null {
    effect.casterEntity = resolveCachedEntity(this.battle, effect.casterId, effect.casterEntity);
    return effect.casterEntity;
  }
}

/** The size of the prefab's root, around its anchor, is the hit box. Null for a node without a size. */
function getEffectBBox(entity: Entity, out: Aabb): Aabb | null {
  const node = entity.getComponent(NodeComponent)?.node;
  if (!isValid(node)) return null;
  const box = node.getComponent(Box);
  if (!box) return null;
  const { x, y } = entity.getComponent(TransformComponent)!.position;
  const width = Math.max(1, box.width) * node.scaleX;
  const height = Math.max(1, box.height) * node.scaleY;
  // At x 100, a width of 200 and an anchor of 0.5 give a box from 0 to 200.
  const left = x - box.anchorX * width;
  const bottom = y - box.anchorY * height;
  return out.set(left, bottom, left + width, bottom + height);
}

/**
 * The position is the middle of the feet: x 100 with a half width of 30 spans 70 to 130, and the
 * box rises from y by at least 1.
 */
function getEntityBBox(unit: Entity, out: Aabb): Aabb | null {
  const foot = unit.getComponent(TransformComponent)?.position;
  if (!foot) return null;
  const halfWidth = getBodyHalfWidth(unit);
  return out.set(foot.x - halfWidth, foot.y, foot.x + halfWidth, foot.y + Math.max(1, getBodyHeight(unit)));
}

/**
 * The node is handed back first, while the entity still has the component that holds it.
 */
function releaseEffectEntity(entity: Entity, effect: SkillEffectComponent): void {
  EffectNodePool.getInstance().release(effect.poolKey, entity.getComponent(NodeComponent)?.node ?? null);
  destroyAndRecycle(entity);
}
