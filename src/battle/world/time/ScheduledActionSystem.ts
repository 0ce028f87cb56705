import { type EcsScene, type Entity, ecsTime } from "#ecs";
import { logger } from "#framework";
import { acquirePooled, destroyAndRecycle } from "../entities/pooling";
import { isAlive, isDeathLocked, resolveCachedEntity } from "../entities/unitRules";
import { BattleSystem } from "../IGameSceneFacade";
import { BattleTimeStop } from "./BattleTimeStop";
import { ScheduledActionComponent, type ScheduledCallback } from "./ScheduledActionComponent";

const log = logger("ScheduledActionSystem");

/**
 * Runs the callback after a span of battle time; a delay of 0 runs it in the next pass. With an owner (0: none) the
 * timer waits and dies with that unit, unless the caller clears those flags in the returned record.
 */
export function scheduleAction(
  scene: EcsScene,
  name: string,
  ownerEntityId: number,
  delaySec: number,
  callback: ScheduledCallback,
): ScheduledActionComponent {
  const action = acquirePooled(scene.createEntity(name), ScheduledActionComponent);
  action.ownerEntityId = ownerEntityId;
  action.timeLeftSec = Math.max(0, delaySec);
  action.callback = callback;
  return action;
}

/** Counts the battle's timers down and runs those that are due, in order of creation. */
export class ScheduledActionSystem extends BattleSystem {
  constructor() {
    super([ScheduledActionComponent]);
  }

  override process(timers: readonly Entity[]): void {
    for (let i = 0; i < timers.length; i++) {
      const action = timers[i]!.getComponent(ScheduledActionComponent);
      if (action) this.advance(timers[i]!, action);
    }
  }

  private advance(timer: Entity, action: ScheduledActionComponent): void {
    const owner = resolveCachedEntity(this.battle, action.ownerEntityId, action.ownerEntity);
    action.ownerEntity = owner;
    if (action.cancelWhenOwnerInvalid && action.ownerEntityId > 0 && (!isAlive(owner) || isDeathLocked(owner))) {
      destroyAndRecycle(timer);
      return;
    }
    if (action.respectTimeStop && owner && BattleTimeStop.shouldPauseEntity(owner)) return;

    action.timeLeftSec = Math.max(0, action.timeLeftSec - ecsTime.delta);
    if (action.timeLeftSec > 0) return;
    try {
      action.callback?.({ scene: this.battle, entity: timer, owner, action });
    } catch (error) {
      log.error("定时动作执行失败", error);
    }
    destroyAndRecycle(timer);
  }
}
