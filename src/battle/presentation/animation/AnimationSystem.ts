import {
  AnimationIntentKind,
  AnimationPlaybackKind,
  type AnimationRequest,
  AnimationStateComponent,
  BattleSlowMotion,
  BattleSystem,
  BattleTimeStop,
  CombatEvent,
  clearAnimationResidue,
  NodeComponent,
  SpineAnimationComponent,
  UnitAnimationName,
} from "#battle/world";
import type { Entity } from "#ecs";
import { type GameNode, isValid, Skeleton } from "#engine";
import { activeNodeOf } from "../entityNodes";
import { AnimationStarter } from "./AnimationStarter";
import { collectAnimationRequest, resolveAnimationLoop } from "./animationRequests";
import { SkeletonEventBridge } from "./SkeletonEventBridge";
import { UnitDeaths } from "./UnitDeaths";

/** How long a cast waits for the end of an animation that could not be started. */
const FALLBACK_COMPLETE_SEC = 0.5;

const PLAYBACK_KIND = {
  [AnimationIntentKind.Locomotion]: AnimationPlaybackKind.Locomotion,
  [AnimationIntentKind.Cast]: AnimationPlaybackKind.Cast,
  [AnimationIntentKind.Death]: AnimationPlaybackKind.Death,
};

/** What the driver knows of one unit's skeleton. */
class DrivenUnit {
  listenerBound = false;
  /** The request that was last applied; a fallback may be playing in its place. "" for none. */
  appliedName = "";
  appliedPlayId = 0;
  appliedLoop = false;

  constructor(
    readonly node: GameNode,
    readonly skeleton: Skeleton,
  ) {}

  hasApplied(name: string, playId: number, loop: boolean): boolean {
    return name === this.appliedName && playId === this.appliedPlayId && loop === this.appliedLoop;
  }
}

/** Keeps the skeletal animation of every unit in step with what the unit does: death over cast over locomotion. */
export class AnimationSystem extends BattleSystem {
  private readonly units = new WeakMap<Entity, DrivenUnit>();
  private readonly starter = new AnimationStarter();
  private deaths!: UnitDeaths;
  private bridge!: SkeletonEventBridge;

  constructor() {
    super([NodeComponent, SpineAnimationComponent, AnimationStateComponent]);
  }

  override onInitialize(): void {
    this.deaths = new UnitDeaths(this.starter);
    this.bridge = new SkeletonEventBridge(this.battle, this.deaths);
    this.listen(CombatEvent.Death, ({ targetId }) => this.deaths.onCombatDeath(this.battle.findEntityById(targetId)));
  }

  override process(entities: readonly Entity[]): void {
    this.deaths.removeOverdue();
    const slowMotion = BattleSlowMotion.getScale();
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const node = activeNodeOf(entity);
      if (!node) continue;
      const request = collectAnimationRequest(entity, entity.getComponent(AnimationStateComponent)!);
      const unit = this.unitOf(entity, node);
      if (!unit) continue;
      // A unit that appears during a time stop still gets its own skeleton and its first pose.
      const isPaused = BattleTimeStop.shouldPauseEntity(entity);
      if (isPaused && unit.appliedName !== "") {
        unit.skeleton.timeScale = 0;
        continue;
      }
      if (!unit.listenerBound) this.bridge.bind(unit.skeleton, entity.id);
      unit.listenerBound = true;
      const spine = entity.getComponent(SpineAnimationComponent)!;
      if (!syncSkeletonData(unit, spine)) continue;
      // Skeletons advance on the engine's real frame time.
      unit.skeleton.timeScale = isPaused ? 0 : spine.timeScale * slowMotion;
      this.apply(entity, unit, spine, request);
    }
  }

  private unitOf(entity: Entity, node: GameNode): DrivenUnit | null {
    const known = this.units.get(entity);
    if (known?.node === node && isValid(known.skeleton)) return known;
    const skeleton = node.findComponent(Skeleton);
    if (!skeleton) return null;
    const unit = new DrivenUnit(node, skeleton);
    this.units.set(entity, unit);
    return unit;
  }

  private apply(
    entity: Entity,
    unit: DrivenUnit,
    spine: SpineAnimationComponent,
    request: Readonly<AnimationRequest>,
  ): void {
    const { skeleton } = unit;
    const state = entity.getComponent(AnimationStateComponent)!;
    const name = request.animationName || UnitAnimationName.Idle;
    const loop = resolveAnimationLoop(name, spine.loop);
    spine.loop = loop;
    if (!unit.hasApplied(name, spine.playId, loop)) spine.currentAnimation = name;
    else if (skeleton.animation === state.playback.animationName) return;

    clearInterruptedOneShotResidue(skeleton, state, name);
    const started = this.starter.trySetAnimation(skeleton, name, loop);
    if (!started) {
      if (!loop) this.bridge.scheduleFallbackComplete(entity.id, spine.currentAnimation, FALLBACK_COMPLETE_SEC);
      return;
    }
    spine.currentAnimation = started;
    unit.appliedName = name;
    unit.appliedPlayId = spine.playId;
    unit.appliedLoop = loop;
    state.setPlayback(PLAYBACK_KIND[request.kind], started, loop, spine.playId);
    if (started === UnitAnimationName.Died) this.deaths.onDiedStarted(entity, skeleton);
  }
}

/** @returns whether the skeleton has data; before that nothing is started, so no unit shows its setup pose */
function syncSkeletonData(unit: DrivenUnit, spine: SpineAnimationComponent): boolean {
  const { skeleton } = unit;
  if (spine.skeletonData !== skeleton.data) {
    spine.skeletonData ??= skeleton.data;
    skeleton.data = spine.skeletonData;
    unit.appliedName = "";
  }
  return skeleton.data !== null;
}

/** A one-shot that was cut off must leave no attachment behind, such as the trail of a blade. */
function clearInterruptedOneShotResidue(skeleton: Skeleton, { playback }: AnimationStateComponent, next: string): void {
  if (playback.kind === AnimationPlaybackKind.None || playback.loop) return;
  const previous = playback.animationName || skeleton.animation;
  if (previous !== next) clearAnimationResidue(skeleton, previous);
}
