import { type IGameSceneFacade, isAlive, type SkillData, scheduleAction } from "#battle/world";
import { type Entity, ecsTime } from "#ecs";

/** One use of a skill, from its impact to its last delayed tick. */
export interface SkillUse {
  readonly scene: IGameSceneFacade;
  readonly caster: Entity;
  readonly skill: SkillData;
}

/** Runs `work` now when there is no delay, else as a timed action that waits and dies with the caster. */
export function scheduleSkillTask({ scene, caster }: SkillUse, delaySec: number, work: () => void): void {
  if (delaySec <= 0) work();
  else if (isAlive(caster)) scheduleAction(scene, `ScheduledAction_${ecsTime.frames}`, caster.id, delaySec, work);
}
