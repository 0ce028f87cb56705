/*
 * Puts a skill's effect prefab into the battle scene and gives it an entity that carries its
 * movement, hit and lifetime settings. `spawnEffectPrefab` settles place, target id and attack
 * power at once, `mountEffect` then waits for a pooled node, and `spawnSkillEffectEntity` builds
 * the entity from the placed node. The settled values travel in an `EffectRequest`, so a caster
 * that moves during the wait does not shift its effect.
 */
import {
  acquirePooled,
  EffectAnimationComponent,
  EffectNodePool,
  NodeComponent,
  SkillEffectComponent,
  SkillType,
  setLayerRecursive,
  TransformComponent,
} from "#battle/world";
import { ecsTime } from "#ecs";
import { ClipPlayer, type GameNode } from "#engine";
import { castLog } from "../casting/castLog";
import { skillEffectPath } from "../config/effectPaths";
import type { EffectRecord } from "../config/skillTraits";
import { msToSec } from "../config/tableValues";
import { CombatAPI } from "../damage/CombatAPI";
import { findEffectParent } from "./findEffectParent";
import type { SkillUse } from "./SkillUse";
import { resolveTarget } from "./skillTargets";

type CollisionMode = SkillEffectComponent["collisionMode"];

/** Where an effect appears and whom it may hit, as of the moment it was asked for. */
export interface SpawnSnapshot {
  posX: number;
  posY: number;
  facingX: 1 | -1;
  /** The only unit that it may hit; 0 for any. */
  collisionTargetId: number;
}

export interface SpawnOptions {
  /** Hits nothing. Default false. */
  visualOnly?: boolean;
  /** The record that gives the damage, the hit delay and the lifetime. Default none. */
  effect?: EffectRecord;
  /** Default "all". */
  collisionMode?: CollisionMode;
  /** Default a new one. */
  snapshot?: SpawnSnapshot;
}

interface EffectRequest extends SpawnOptions {
  snapshot: SpawnSnapshot;
  path: string;
  attackPower: number;
}

const FALLBACK_EFFECT_LIFETIME_SEC = 1;
const STATIC_GROUP_EFFECT_LIFETIME_SEC = 1.5;
/** For an effect that ends with its animation, should that never end. */
const ANIMATION_FINISH_FALLBACK_LIFETIME_SEC = 10;
const DEFAULT_PROJECTILE_SPEED = 800;
const SPAWN_AT_CASTER = 1;

/** Null for a caster without a position. */
export function createPrefabEffectSpawnSnapshot(use: SkillUse, collisionMode?: CollisionMode): SpawnSnapshot | null {
  const { caster, skill } = use;
  const casterTransform = caster.getComponent(TransformComponent);
  if (!casterTransform) return null;
  // Resolved even for an effect that appears at the caster, because a single-target effect needs
  // the id below.
  const target = resolveTarget(use);
  const unit = skill.effectSpawn === SPAWN_AT_CASTER ? caster : (target ?? caster);
  // A unit without a transform lends only its body height; the position is then the caster's. With
  // y 50 and a body height of 120 the effect appears at y 110.
  const { x, y } = (unit.getComponent(TransformComponent) ?? casterTransform).position;
  return {
    posX: x,
    posY: y + CombatAPI.getBodyHeight(unit) / 2,
    facingX: CombatAPI.getFacingX(caster),
    collisionTargetId: collisionMode === "single_target" ? (target?.id ?? 0) : 0,
  };
}

/** Asks for the skill's prefab. Place and attack power are fixed now; the entity follows when its node has come. */
export function spawnEffectPrefab(use: SkillUse, options: SpawnOptions): void {
  const { scene, caster, skill } = use;
  const parent = findEffectParent(scene, caster);
  const snapshot = options.snapshot ?? createPrefabEffectSpawnSnapshot(use, options.collisionMode);
  if (!parent || !snapshot) return;
  const path = skillEffectPath(skill.effectPrefab);
  // `snapshot` must follow the spread: `options` may hold none, and the one settled above has to
  // win.
  const request = { ...options, snapshot, path, attackPower: CombatAPI.getEffectiveAttackPower(caster) };
  // Not awaited, so the caller goes on before the effect exists, and a failed load ends in the log
  // instead of reaching it.
  mountEffect(use, parent, request).catch((error) => castLog.error(`获取技能特效节点失败: ${path}`, error));
}

async function mountEffect(use: SkillUse, parent: GameNode, request: EffectRequest): Promise<void> {
  // Taken before the wait and compared after it. If the scene's version has changed meanwhile, the
  // node goes back to the pool under the path it was acquired with, and no entity is made.
  const version = use.scene.sceneRuntimeVersion;
  const pool = EffectNodePool.getInstance();
  const node = await pool.acquire(request.path, parent);
  if (!node) return;
  if (use.scene.sceneRuntimeVersion !== version) {
    pool.release(request.path, node);
    return;
  }
  const { posX, posY, facingX } = request.snapshot;
  node.x = posX;
  node.y = posY;
  node.z = 0;
  // `Math.abs` drops whatever sign the node already has: a scale of -2 with facing 1 becomes 2,
  // and 2 with facing -1 becomes -2.
  node.scaleX = Math.abs(node.scaleX) * facingX;
  setLayerRecursive(node, parent.layer);
  spawnSkillEffectEntity(use, node, request);
}

function spawnSkillEffectEntity({ scene, caster, skill }: SkillUse, node: GameNode, request: EffectRequest): void {
  const { snapshot, effect: record = null, collisionMode = "all", visualOnly = false } = request;
  const entity = scene.createEntity(`SkillEffect_${skill.id}_${ecsTime.frames}`);
  acquirePooled(entity, NodeComponent).node = node;
  const { position, scale } = acquirePooled(entity, TransformComponent);
  // Copied from the node after it was placed and mirrored, so entity and node start out alike.
  position.x = node.x;
  position.y = node.y;
  scale.x = node.scaleX;
  scale.y = node.scaleY;

  const effect = acquirePooled(entity, SkillEffectComponent);
  effect.casterId = caster.id;
  effect.casterEntity = caster;
  effect.skillData = skill;
  effect.facingX = snapshot.facingX;
  effect.poolKey = request.path;
  effect.attackPowerSnapshot = request.attackPower;
  effect.effectConfig = record;
  effect.collisionMode = collisionMode;
  effect.targetEntityId = snapshot.collisionTargetId;
  effect.hitDetectionEnabled = !visualOnly;
  effect.hitDelayLeftSec = visualOnly ? 0 : msToSec(record?.delay);
  // Either sign of a projectile is enough. One of type PROJECTILE without a bullet speed flies at
  // the default of 800.
  effect.movementType = skill.bulletSpeed > 0 || skill.skillType === SkillType.PROJECTILE ? "projectile" : "static";
  effect.speed = skill.bulletSpeed || DEFAULT_PROJECTILE_SPEED;
  effect.destroyOnHit = !visualOnly && collisionMode === "single_target";
  effect.destroyOnAnimationFinished = !visualOnly && collisionMode === "all" && node.findComponent(ClipPlayer) !== null;
  // Must come after the fields above, which the lifetime is chosen by. The hit delay is added so
  // that waiting does not use up the lifetime: an "all" effect that does not end with its
  // animation, with a duration of 2000 ms and a delay of 300 ms, gets 2.3 s.
  effect.lifeTimeLeft = resolveEffectLifetimeSec(effect) + effect.hitDelayLeftSec;

  const animation = acquirePooled(entity, EffectAnimationComponent);
  animation.ownerEntityId = caster.id;
  animation.ownerEntity = caster;
  if (effect.destroyOnAnimationFinished) animation.playMode = "sequence_once";
}

/**
 * Outside the "all" mode a configured duration counts for projectiles only: with 3000 ms a
 * single-target projectile gets 3 s, a static effect 1 s.
 */
function resolveEffectLifetimeSec(effect: SkillEffectComponent): number {
  if (effect.destroyOnAnimationFinished) return ANIMATION_FINISH_FALLBACK_LIFETIME_SEC;
  const duration = msToSec(effect.effectConfig?.duration);
  if (effect.collisionMode === "all") return duration || STATIC_GROUP_EFFECT_LIFETIME_SEC;
  return (effect.movementType === "projectile" && duration) || FALLBACK_EFFECT_LIFETIME_SEC;
}
