import { type Entity, registerRecord } from "#ecs";
import type { SkeletonData } from "#engine";
import {
  AnimationIntentKind,
  AnimationPlaybackKind,
  AnimationRequestPriority,
  UnitAnimationName,
} from "./animationNames";

export interface AnimationRequest {
  readonly kind: AnimationIntentKind;
  animationName: string;
  readonly loop: boolean;
  readonly priority: number;
  sequence: number;
}

function emptyRequest(kind: AnimationIntentKind): AnimationRequest {
  const loop = kind === AnimationIntentKind.Locomotion;
  return { kind, animationName: "", loop, priority: AnimationRequestPriority[kind], sequence: 0 };
}

const DEFAULT_BLEND_SEC = 0.1;

/** What a unit should show. Of the requests of one frame a death beats a cast, and a cast beats locomotion. */
export class AnimationStateComponent {
  /** The kind of the animation request that was consumed last. */
  intentKind: AnimationIntentKind = AnimationIntentKind.Locomotion;
  intentAnimationName: string = UnitAnimationName.Idle;
  /** What was last applied to the skeleton. */
  readonly playback = {
    kind: AnimationPlaybackKind.None as AnimationPlaybackKind,
    animationName: "",
    loop: false,
    playId: 0,
  };

  /** One record per kind, reused: every unit makes a request in every frame. */
  private readonly locomotion = emptyRequest(AnimationIntentKind.Locomotion);
  private readonly cast = emptyRequest(AnimationIntentKind.Cast);
  private readonly death = emptyRequest(AnimationIntentKind.Death);
  private highest: AnimationRequest | null = null;
  private requestCount = 0;

  /** `state` is the lasting state, which casts do not change. */
  constructor(
    public state: string = UnitAnimationName.Idle,
    public blendTime = DEFAULT_BLEND_SEC,
  ) {}

  requestLocomotion(state: string): void {
    this.state = state || UnitAnimationName.Idle;
    this.enqueue(this.locomotion, this.state);
  }

  requestCast(animationName: string): void {
    if (animationName) this.enqueue(this.cast, animationName);
  }

  requestDeath(): void {
    this.state = UnitAnimationName.Died;
    this.enqueue(this.death, this.state);
  }

  /** Hot. Drops all other requests. The record holds until the next request of its kind. */
  consumeHighestRequest(): Readonly<AnimationRequest> | null {
    const request = this.highest;
    if (!request) return null;
    this.highest = null;
    this.intentKind = request.kind;
    this.intentAnimationName = request.animationName;
    return request;
  }

  setPlayback(kind: AnimationPlaybackKind, animationName: string, loop: boolean, playId: number): void {
    this.playback.kind = kind;
    this.playback.animationName = animationName;
    this.playback.loop = loop;
    this.playback.playId = playId;
  }

  resetRuntime(): void {
    this.state = this.intentAnimationName = UnitAnimationName.Idle;
    this.blendTime = DEFAULT_BLEND_SEC;
    this.intentKind = AnimationIntentKind.Locomotion;
    this.setPlayback(AnimationPlaybackKind.None, "", false, 0);
    this.highest = null;
    this.requestCount = 0;
  }

  private enqueue(request: AnimationRequest, animationName: string): void {
    request.animationName = animationName;
    request.sequence = ++this.requestCount;
    if (!this.highest || request.priority > this.highest.priority) this.highest = request;
  }
}

/** What a unit's skeleton plays, and how it is dressed. */
export class SpineAnimationComponent {
  /** Null: whatever the node's skeleton has. */
  skeletonData: SkeletonData | null = null;
  skinName = "";
  /** Attachment by slot; null empties the slot. */
  readonly attachmentMap = new Map<string, string | null>();
  currentAnimation = "";
  readonly animationQueue: string[] = [];
  loop = false;
  /** The unit's own speed, before slow motion. */
  timeScale = 1;
  /** Raising it plays the same animation again. */
  playId = 0;
}

/** How several clips play. A single clip always plays once. */
export type EffectPlayMode = "sequence_loop_last" | "sequence_once" | "default";

/** The clips of an effect node. */
export class EffectAnimationComponent {
  /** The clips pause while a time stop holds this unit. 0: no owner. */
  ownerEntityId = 0;
  /** A cache of `ownerEntityId`. */
  ownerEntity: Entity | null = null;
  /** The child that has the clip player; empty: the node itself. */
  childName = "effect";
  playMode: EffectPlayMode = "sequence_loop_last";
  started = false;
  finished = false;
  pausedByTimeStop = false;
}

export class MapTranslucencyComponent {
  /** As last applied; -1: none yet. */
  currentOpacity = -1;

  constructor(
    public enabled = true,
    public normalOpacity = 255,
    public translucentOpacity = 160,
  ) {}
}

registerRecord("AnimationState", AnimationStateComponent);
registerRecord("SpineAnimation", SpineAnimationComponent);
registerRecord("EffectAnimation", EffectAnimationComponent);
registerRecord("MapTranslucency", MapTranslucencyComponent);
