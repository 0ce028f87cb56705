/*
 * Takes a unit from its death in combat to its removal. The death lock comes first and lets the
 * rest happen once: the first sound, the died animation and the end of all the unit was doing. The
 * second sound waits for a cue in that animation, or plays at its start if it has none. The end of
 * the animation removes the unit, except that an enemy whose animation ends in the update of its
 * death is queued and removed by a later update.
 */
import {
  AnimationStateComponent,
  BattleTimeStop,
  CastIntentComponent,
  CastStateComponent,
  DeathLockComponent,
  EntityTags,
  HeroIdComponent,
  isDeathLocked,
  MonsterIdComponent,
  MovementComponent,
  SpineAnimationComponent,
  UnitAnimationName,
} from "#battle/world";
import { AudioService } from "#data";
import { type Entity, ecsTime } from "#ecs";
import { Skeleton } from "#engine";
import { Context, logger } from "#framework";
import { nodeOf } from "../entityNodes";
import type { AnimationStarter } from "./AnimationStarter";

const log = logger("AnimationSystem");

/** The event of the died animation at which the body meets the ground. */
const SOUND_CUE = "event1";

/** A unit's death as the player sees and hears it: lock, cry, fall, removal. */
export class UnitDeaths {
  /** The world update in or after which each enemy died. */
  private readonly diedInUpdate = new WeakMap<Entity, number>();
  /** Enemies whose died animation ended before the clean-up could report their kill. */
  private readonly overdue: Entity[] = [];

  constructor(private readonly starter: AnimationStarter) {}

  /** May run inside a skeleton callback, even one of the dying unit. */
  onCombatDeath(entity: Entity | null): void {
    if (!entity) return;
    const lock = entity.getOrCreateComponent(DeathLockComponent);
    // A second report of the same death ends here, so neither sound nor animation starts again.
    if (lock.locked) return;
    lock.locked = true;
    // Only enemies are recorded. For other units the lookup gives undefined, which equals no
    // frame, so they are removed as soon as the animation ends.
    if (entity.tag === EntityTags.ENEMY) this.diedInUpdate.set(entity, ecsTime.frames);
    const sounds = deathSoundsOf(entity);
    if (sounds) playOneShot(sounds.sound1, `sound1, ${describe(sounds)}`);
    this.startDied(entity);
    stopActing(entity);
  }

  onDiedStarted(entity: Entity, skeleton: Skeleton): void {
    // Without a track the result is undefined and the sound plays at once, as it does without a
    // cue.
    const hasCue = skeleton.track?.animation.events.some((event) => event.data.name === SOUND_CUE);
    if (!hasCue) playUnitDeathSound2(entity, "death_animation_start");
  }

  onDiedEvent(entity: Entity | null, name: string): void {
    if (entity && name === SOUND_CUE) playUnitDeathSound2(entity, SOUND_CUE);
  }

  onDiedComplete(entity: Entity): void {
    if (!isDeathLocked(entity)) return;
    if (this.diedInUpdate.get(entity) === ecsTime.frames) this.overdue.push(entity);
    else remove(entity);
  }

  /** Called during an update, whose own clean-up is still to come. */
  removeOverdue(): void {
    const { overdue } = this;
    // An enemy that died in update 100 goes in update 102, because in 101 that update's clean-up
    // has yet to run. Entries are queued in the order of their deaths, so the loop can stop at the
    // first that is not due.
    while (overdue.length > 0 && this.diedInUpdate.get(overdue[0]!)! < ecsTime.frames - 1) remove(overdue.shift()!);
  }

  private startDied(entity: Entity): void {
    entity.getComponent(AnimationStateComponent)?.requestDeath();
    const spine = entity.getComponent(SpineAnimationComponent);
    if (spine) {
      spine.loop = false;
      spine.timeScale = 1;
      spine.animationQueue.length = 0;
      // A new play id makes the animation system treat the death as a fresh request, even if the
      // same name was applied before.
      spine.playId++;
    }
    const skeleton = nodeOf(entity)?.findComponent(Skeleton);
    if (skeleton) this.starter.trySetAnimation(skeleton, UnitAnimationName.Died, false);
  }
}

function stopActing(entity: Entity): void {
  entity.getComponent(MovementComponent)?.stop();
  entity.getComponent(CastStateComponent)?.resetToIdle();
  BattleTimeStop.end(entity.id);
  entity.getComponent(CastIntentComponent)?.clear();
}

function remove(entity: Entity): void {
  // The node is found through the entity, so it has to go before the entity does.
  nodeOf(entity)?.destroy();
  entity.destroy();
}

type DeathSounds = MonsterIdComponent | HeroIdComponent;

function deathSoundsOf(entity: Entity): DeathSounds | null {
  return entity.getComponent(MonsterIdComponent) ?? entity.getComponent(HeroIdComponent);
}

function describe(sounds: DeathSounds): string {
  return sounds instanceof MonsterIdComponent ? `monsterId=${sounds.monsterId}` : `heroId=${sounds.heroId}`;
}

function playUnitDeathSound2(entity: Entity, reason: string): void {
  const sounds = deathSoundsOf(entity);
  // The flag lives on the id component, so whichever of cue and animation start comes first plays
  // the sound and the other stays silent.
  if (!sounds?.sound2 || sounds.sound2Played) return;
  sounds.sound2Played = true;
  playOneShot(sounds.sound2, `sound2, ${describe(sounds)}, reason=${reason}`);
}

function playOneShot(clipName: string, context: string): void {
  const clip = clipName.trim();
  // A blank name or "0" stands for no sound and is passed over without a warning.
  if (clip === "" || clip === "0") return;
  const warn = (text: string, ...error: unknown[]) => log.warn(`${text}: ${context}, clip=${clip}`, ...error);
  const audio = Context.getService(AudioService);
  if (audio) audio.playOneShot(clip).catch((error) => warn("播放单位死亡音效失败", error));
  else warn("获取 AudioService 失败，无法播放单位死亡音效");
}
