import {
  acquirePooled,
  destroyAndRecycle,
  EffectAnimationComponent,
  EffectNodePool,
  type IGameSceneFacade,
  NodeComponent,
  StatusEffectComponent,
  setLayerRecursive,
  TransformComponent,
} from "#battle/world";
import { BuffEffectPos } from "#data";
import { type Entity, removeInOrder } from "#ecs";
import type { GameNode } from "#engine";
import { logger, v2Set } from "#framework";
import { buffEffectPath } from "../config/effectPaths";
import { SkillBuffConfigManager } from "../config/SkillBuffConfigManager";
import { getBodyHalfWidth, getBodyHeight } from "../damage/bodyGeometry";
import { findEffectParent } from "../effects/findEffectParent";

interface BuffVisual {
  readonly carrier: Entity;
  readonly buffId: number;
  readonly path: string;
  readonly pos: BuffEffectPos;
  /** Both are null while the node is loading. */
  node: GameNode | null;
  entity: Entity | null;
}

/** A larger id is the clock time of a hit stun. Asking the table for each would fill its cache for good. */
const MAX_BUFF_ID = 2 ** 31 - 1;

const log = logger("StatusEffectSystem");

/** Shows one prefab for each unit and buff id, however many entries of that id are live. */
export class BuffVisuals {
  private readonly visuals: BuffVisual[] = [];

  constructor(private readonly scene: IGameSceneFacade) {}

  /** Hot. Gives each live buff of a unit its visual, and moves the visuals with the unit. */
  sync(carrier: Entity, { effects }: StatusEffectComponent): void {
    for (let i = 0; i < effects.length; i++) {
      const { id, timeLeft } = effects[i]!;
      if (timeLeft <= 0 || id > MAX_BUFF_ID) continue;
      const visual = this.find(carrier, id);
      if (visual) place(visual);
      else this.add(carrier, id);
    }
  }

  /** Hot. Releases the visuals whose buff has ended or whose carrier is gone. */
  releaseStale(): void {
    for (let i = this.visuals.length - 1; i >= 0; i--) if (!isLive(this.visuals[i]!)) this.release(this.visuals[i]!);
  }

  releaseAll(): void {
    while (this.visuals.length > 0) this.release(this.visuals.at(-1)!);
  }

  private find(carrier: Entity, buffId: number): BuffVisual | null {
    for (let i = 0; i < this.visuals.length; i++) {
      const visual = this.visuals[i]!;
      if (visual.carrier === carrier && visual.buffId === buffId) return visual;
    }
    return null;
  }

  /** The record is stored before its node has come, so that the next frames do not ask for a second one. */
  private add(carrier: Entity, buffId: number): void {
    const buff = SkillBuffConfigManager.instance.getBuffDataSync(buffId);
    if (!buff) SkillBuffConfigManager.instance.preloadBuff(buffId);
    if (!buff?.effect) return;
    const parent = findEffectParent(this.scene, carrier);
    if (!parent) return;
    const visual = { carrier, buffId, path: buffEffectPath(buff.effect), pos: buff.pos, node: null, entity: null };
    this.visuals.push(visual);
    void this.load(visual, parent);
  }

  private async load(visual: BuffVisual, parent: GameNode): Promise<void> {
    try {
      visual.node = await EffectNodePool.getInstance().acquire(visual.path, parent);
    } catch (error) {
      log.error("获取 Buff 特效节点失败:", visual.path, error);
    }
    // The buff may have ended meanwhile, and even have begun again under a new record.
    if (visual.node && isLive(visual) && this.visuals.includes(visual)) this.show(visual, visual.node, parent);
    else this.release(visual);
  }

  private show(visual: BuffVisual, node: GameNode, parent: GameNode): void {
    const { carrier } = visual;
    setLayerRecursive(node, parent.layer);
    const entity = this.scene.createEntity(`BuffEffect_${visual.buffId}_${carrier.id}`);
    acquirePooled(entity, NodeComponent).node = node;
    v2Set(acquirePooled(entity, TransformComponent).scale, node.scaleX, node.scaleY);
    const animation = acquirePooled(entity, EffectAnimationComponent);
    animation.ownerEntityId = carrier.id;
    animation.ownerEntity = carrier;
    visual.entity = entity;
    place(visual);
  }

  private release(visual: BuffVisual): void {
    removeInOrder(this.visuals, visual);
    EffectNodePool.getInstance().release(visual.path, visual.node);
    if (visual.entity) destroyAndRecycle(visual.entity);
  }
}

function isLive({ carrier, buffId }: BuffVisual): boolean {
  return carrier.getComponent(StatusEffectComponent)?.hasEffectId(buffId) ?? false;
}

function place({ carrier, pos, node, entity }: BuffVisual): void {
  const foot = carrier.getComponent(TransformComponent)?.position;
  const position = entity?.getComponent(TransformComponent)?.position;
  if (!foot || !position || !node) return;
  node.x = position.x = foot.x + getSide(pos) * getBodyHalfWidth(carrier);
  node.y = position.y = foot.y + getHeightRatio(pos) * getBodyHeight(carrier);
}

function getSide(pos: BuffEffectPos): number {
  if (pos === BuffEffectPos.Left) return -1;
  return pos === BuffEffectPos.Right ? 1 : 0;
}

function getHeightRatio(pos: BuffEffectPos): number {
  if (pos === BuffEffectPos.Head) return 1;
  return pos === BuffEffectPos.Foot ? 0 : 0.5;
}
