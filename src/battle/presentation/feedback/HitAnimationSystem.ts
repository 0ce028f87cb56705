import { CombatAPI } from "#battle/combat";
import {
  BattleSystem,
  CombatEvent,
  EffectNodePool,
  EntityTags,
  resetTransform,
  scheduleAction,
  setLayerRecursive,
  TransformComponent,
  UnitNodePath,
} from "#battle/world";
import type { Entity } from "#ecs";
import { type Clip, ClipPlayer, type GameNode, isValid } from "#engine";
import { activeNodeOf } from "../entityNodes";
import { addCrowdShift } from "../scene/CrowdFormation";

const HIT_ANIMATION_PREFAB_PATH = "prefab/effects/hit/prefab";
/** A spark whose clip never reports its end goes back to the pool after this battle time, or a little after the clip. */
const FALLBACK_RELEASE_TIME = 0.6;
const RELEASE_MARGIN_SEC = 0.1;

/** Makes a wounded unit flinch, and throws a spark from a wounded enemy. */
export class HitAnimationSystem extends BattleSystem {
  private readonly pool = EffectNodePool.getInstance();

  override onInitialize(): void {
    void this.pool.preload(HIT_ANIMATION_PREFAB_PATH);
    this.listen(CombatEvent.DamageApplied, ({ targetId }) => this.onDamage(this.battle.findEntityById(targetId)));
  }

  private onDamage(target: Entity | null): void {
    if (target?.tag !== EntityTags.PLAYER && target?.tag !== EntityTags.ENEMY) return;
    const node = activeNodeOf(target);
    const position = target.getComponent(TransformComponent)?.position;
    if (!node || !position) return;
    playUnitSpineHit(node);
    if (target.tag !== EntityTags.ENEMY) return;
    const { effectLayerNode } = this.battle;
    const parent = isValid(effectLayerNode) ? effectLayerNode : (node.parent ?? node);
    const { x, y } = addCrowdShift(target, { x: position.x, y: position.y + CombatAPI.getBodyHeight(target) / 2 });
    void this.showSpark(parent, x, y, target.id);
  }

  private async showSpark(parent: GameNode, x: number, y: number, ownerEntityId: number): Promise<void> {
    // Without a wait once the prefab is loaded, so that the spark is drawn in the frame of its blow.
    const spark =
      this.pool.acquireLoaded(HIT_ANIMATION_PREFAB_PATH, parent) ??
      (await this.pool.acquire(HIT_ANIMATION_PREFAB_PATH, parent));
    if (!isValid(spark)) return;
    resetTransform(spark);
    spark.x = x;
    spark.y = y;
    setLayerRecursive(spark, parent.layer);
    this.playAndRelease(spark, ownerEntityId);
  }

  /** The spark returns once, at the end of its clip or by the timer: by the later of the two it may be in use again. */
  private playAndRelease(spark: GameNode, ownerEntityId: number): void {
    const player = spark.findComponent(ClipPlayer);
    const clip = player && firstClipOf(player);
    let released = false;
    const release = () => {
      if (released) return;
      released = true;
      player?.finished.clear();
      player?.stop();
      resetTransform(spark);
      this.pool.release(HIT_ANIMATION_PREFAB_PATH, spark);
    };
    if (clip) {
      player.finished.once(release);
      player.play(clip.name);
    }
    const delaySec = Math.max(FALLBACK_RELEASE_TIME, (clip?.duration ?? 0) + RELEASE_MARGIN_SEC);
    const name = `ScheduledHitEffectRelease_${ownerEntityId}`;
    scheduleAction(this.battle, name, ownerEntityId, delaySec, release).cancelWhenOwnerInvalid = false;
  }
}

/** A flinch that is still running is not restarted. */
function playUnitSpineHit(unit: GameNode): void {
  const spine = unit.child(UnitNodePath.spine);
  const player = spine?.active ? spine.getComponent(ClipPlayer) : null;
  const clip = player && firstClipOf(player);
  if (clip && !player.state(clip.name)!.playing) player.play(clip.name);
}

function firstClipOf(player: ClipPlayer): Clip | null {
  return player.defaultClip ?? player.clips.find((clip) => clip !== null) ?? null;
}
