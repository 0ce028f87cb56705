/*
 * Counts down the life of summoned clones each frame and removes those that have run out or died;
 * a time stop keeps the remaining time as it is.
 */
import {
  BattleSystem,
  BattleTimeStop,
  destroyAndRecycle,
  isAlive,
  NodeComponent,
  SummonedCloneLifetimeComponent,
  UnitNodePool,
} from "#battle/world";
import { type Entity, ecsTime } from "#ecs";

/** Removes each clone when its time is up. A clone outlives its source. */
export class SummonedCloneLifetimeSystem extends BattleSystem {
  constructor() {
    super([SummonedCloneLifetimeComponent]);
  }

  override process(clones: readonly Entity[]): void {
    for (let i = 0; i < clones.length; i++) {
      const clone = clones[i]!;
      if (BattleTimeStop.shouldPauseEntity(clone)) continue;
      const life = clone.getComponent(SummonedCloneLifetimeComponent)!;
      life.timeLeftSec = Math.max(0, life.timeLeftSec - ecsTime.delta);
      if (life.timeLeftSec === 0 || !isAlive(clone)) removeClone(clone);
    }
  }
}

function removeClone(clone: Entity): void {
  // The node goes back first, while the component that holds it can still be read.
  UnitNodePool.getInstance().release(clone.getComponent(NodeComponent)?.node ?? null);
  destroyAndRecycle(clone);
}
