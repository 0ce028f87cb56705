import { type EcsScene, type Entity, registerRecord } from "#ecs";

export interface ScheduledActionContext {
  readonly scene: EcsScene;
  /** The timer's own entity. */
  readonly entity: Entity;
  readonly owner: Entity | null;
  readonly action: ScheduledActionComponent;
}

export type ScheduledCallback = (context: ScheduledActionContext) => void;

/** A one-shot timer in battle time; the only record of its entity. */
export class ScheduledActionComponent {
  /** 0: none. */
  ownerEntityId = 0;
  /** A cache of `ownerEntityId`. */
  ownerEntity: Entity | null = null;
  timeLeftSec = 0;
  /** Drops the timer once its owner is gone, dead or dying. */
  cancelWhenOwnerInvalid = true;
  /** Waits while a time stop holds the owner. */
  respectTimeStop = true;
  callback: ScheduledCallback | null = null;

  clear(): void {
    this.ownerEntityId = this.timeLeftSec = 0;
    this.ownerEntity = this.callback = null;
    this.cancelWhenOwnerInvalid = this.respectTimeStop = true;
  }
}

registerRecord("ScheduledAction", ScheduledActionComponent);
