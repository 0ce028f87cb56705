import {
  acquirePooled,
  BattleSystem,
  createMountGuard,
  EntityTags,
  HeroIdComponent,
  SceneEvent,
  SkillBookComponent,
  SpineAnimationComponent,
  SummonedCloneLifetimeComponent,
  type SummonRequestInfo,
  TransformComponent,
} from "#battle/world";
import { RATIO_SCALE } from "#data";
import type { Entity } from "#ecs";
import { isValid } from "#engine";
import { logger, v2Set } from "#framework";
import { SkillConfigManager } from "../config/SkillConfigManager";
import { msToSec, readPositive } from "../config/tableValues";
import { getFacingX } from "../damage/bodyGeometry";
import { getRuneRuntime } from "../runes/RuneSpecialEffectComponent";
import { getBaseSummonBatch, type SummonBatch } from "../runes/RuneSpecialRuntimeState";
import { buildCloneAttrList, configureClone, getCloneSpawnOffset } from "./cloneSetup";

const DEFAULT_CLONE_DURATION_SEC = 6;
const DEFAULT_ATTACK_RATIO = 0.36;
const DEFAULT_HERO_ID = 1001;

/** One clone of a request. */
interface CloneOrder {
  source: Entity;
  skillId: number;
  /** The number of clones in all batches together; with `index` it gives this clone's place in the row. */
  cloneCount: number;
  index: number;
  batch: SummonBatch;
}

const log = logger("SkillSummonSystem");

/** Turns summon requests into clones: short-lived copies of the caster that fight but cannot be hit. */
export class SkillSummonSystem extends BattleSystem {
  private cloneCounter = 0;

  override onInitialize(): void {
    this.listen(SceneEvent.SummonRequest, (request) => {
      this.handleSummonRequest(request).catch((error) => log.error(`召唤分身失败: skill=${request.skillId}`, error));
    });
  }

  /** One clone after another, each from the source as it then is. A map switch or the source's end stops the rest. */
  private async handleSummonRequest({ casterId, skillId, effect }: SummonRequestInfo): Promise<void> {
    const source = this.battle.findEntityById(casterId);
    if (!source) return;
    const version = this.battle.sceneRuntimeVersion;
    const skill = SkillConfigManager.instance.getSkillDataSync(skillId);
    const runtime = getRuneRuntime(source);
    const batches = skill && runtime ? runtime.getSummonBatches(skill.skillId, effect) : [getBaseSummonBatch(effect)];
    const batchOfClone = batches.flatMap((batch) => Array<SummonBatch>(batch.count).fill(batch));
    for (const [index, batch] of batchOfClone.entries()) {
      if (source.isDestroyed || this.battle.sceneRuntimeVersion !== version) return;
      await this.spawnCloneEntity({ source, skillId, cloneCount: batchOfClone.length, index, batch });
    }
  }

  private async spawnCloneEntity(order: CloneOrder): Promise<void> {
    const { battle } = this;
    const { source, batch } = order;
    const isEnemy = source.tag === EntityTags.ENEMY;
    const entityLayer = isEnemy ? battle.enenyLayerNode : battle.playerLayerNode;
    if (!isValid(entityLayer)) return;

    const clone = this.createCloneEntity(order);
    const basicSkillId = source.getComponent(SkillBookComponent)?.basicSkillId ?? 0;
    const look = source.getComponent(SpineAnimationComponent);
    const canMount = createMountGuard(battle, clone);
    await battle.mountPlayerRole({
      entity: clone,
      entityLayer,
      playerName: `分身${this.cloneCounter}`,
      isLocalPlayer: !isEnemy,
      attrList: buildCloneAttrList(source, toAttackRatio(batch.inheritAttack)),
      appearanceOverride: look ? { skinName: look.skinName, attachments: new Map(look.attachmentMap) } : undefined,
      canMount,
      enableRuneSpecialEffects: false,
    });
    if (canMount()) configureClone(battle, source, clone, basicSkillId);
  }

  /** Its life runs from now on, and marks it as no target while it is still being assembled. */
  private createCloneEntity({ source, skillId, cloneCount, index, batch }: CloneOrder): Entity {
    const clone = this.battle.createEntity(`PlayerClone_${skillId}_${++this.cloneCounter}`);
    clone.tag = source.tag === EntityTags.ENEMY ? EntityTags.ENEMY : EntityTags.PLAYER;
    const origin = source.getComponent(TransformComponent)?.position;
    const offset = getCloneSpawnOffset(source, cloneCount, index);
    const transform = acquirePooled(clone, TransformComponent);
    v2Set(transform.position, (origin?.x ?? 0) + offset.x, (origin?.y ?? 0) + offset.y);
    v2Set(transform.scale, getFacingX(source), 1);
    acquirePooled(clone, HeroIdComponent).heroId = source.getComponent(HeroIdComponent)?.heroId ?? DEFAULT_HERO_ID;
    const life = acquirePooled(clone, SummonedCloneLifetimeComponent);
    life.ownerEntityId = source.id;
    life.skillId = skillId;
    life.timeLeftSec = msToSec(batch.duration) || DEFAULT_CLONE_DURATION_SEC;
    return clone;
  }
}

/** Up to 1 a share is a ratio, above 1 it is in ten-thousandths. */
function toAttackRatio(inheritAttack: number): number {
  const share = readPositive(inheritAttack, DEFAULT_ATTACK_RATIO);
  return share > 1 ? share / RATIO_SCALE : share;
}
