import {
  AnimationPlaybackKind,
  AnimationStateComponent,
  CastIntentComponent,
  CastStateComponent,
  type IGameSceneFacade,
  isDeathLocked,
  isUnitCastAnimation,
  SceneEvent,
  SpineAnimationComponent,
  type SpineCompleteInfo,
  scheduleAction,
  UnitAnimationName,
} from "#battle/world";
import type { Entity } from "#ecs";
import type { Skeleton } from "#engine";
import type { UnitDeaths } from "./UnitDeaths";

/** Carries the events and completions of skeletons onto the battle's bus, where casts land and end on them. */
export class SkeletonEventBridge {
  constructor(
    private readonly battle: IGameSceneFacade,
    private readonly deaths: UnitDeaths,
  ) {}

  bind(skeleton: Skeleton, entityId: number): void {
    skeleton.onEvent = (track, event) => this.onEvent(entityId, event.data.name, track.animation.name);
    // A loop completes again and again, and is reported with the same record.
    let completion: SpineCompleteInfo | null = null;
    skeleton.onComplete = ({ animation: { name } }) => {
      if (completion?.animation !== name) completion = { entityId, animation: name };
      this.onComplete(completion);
    };
  }

  /** Releases a cast whose animation could not be started. Only listeners hear of it; the unit is left as it is. */
  scheduleFallbackComplete(entityId: number, animation: string, delaySec: number): void {
    scheduleAction(this.battle, `ScheduledSpineComplete_${entityId}`, entityId, delaySec, () =>
      this.battle.events.emitSync(SceneEvent.SpineComplete, { entityId, animation }),
    );
  }

  private onEvent(entityId: number, name: string, animation: string): void {
    if (animation === UnitAnimationName.Died) this.deaths.onDiedEvent(this.battle.findEntityById(entityId), name);
    this.battle.events.emitSync(SceneEvent.SpineEvent, { entityId, name, animation });
  }

  private onComplete(completion: SpineCompleteInfo): void {
    const { entityId, animation } = completion;
    const entity = this.battle.findEntityById(entityId);
    // Read first: the listener that ends the cast clears it.
    const actionName = entity?.getComponent(CastStateComponent)?.actionName ?? "";
    this.battle.events.emitSync(SceneEvent.SpineComplete, completion);
    if (!entity) return;
    if (isUnitCastAnimation(animation)) finishCastAnimation(entity, animation, actionName);
    else if (animation === UnitAnimationName.Died) this.deaths.onDiedComplete(entity);
  }
}

function finishCastAnimation(entity: Entity, animation: string, actionName: string): void {
  const state = entity.getComponent(AnimationStateComponent);
  const spine = entity.getComponent(SpineAnimationComponent);
  if (!spine || !isSameCastAnimation(actionName || state?.state || "", animation)) return;
  spine.timeScale = 1;
  if (isDeathLocked(entity)) return;
  if (state && wasCasting(state)) {
    // A queued cast must start from the beginning even under the same name.
    if (entity.getComponent(CastIntentComponent)?.hasIntent) spine.playId++;
    else state.requestLocomotion(UnitAnimationName.Idle);
  }
  spine.loop = true;
  spine.playId++;
}

function isSameCastAnimation(reference: string, animation: string): boolean {
  const name = reference.trim();
  return name === "" || name === animation;
}

function wasCasting({ playback }: AnimationStateComponent): boolean {
  return playback.kind === AnimationPlaybackKind.Cast || isUnitCastAnimation(playback.animationName);
}
