/*
 * Starts the clips of an effect once, on the first update that finds a clip player for it, and
 * from then on keeps that player's pause and speed in step with the battle. Moving from clip to
 * clip is not done in the update: the player's finished signal does it and in the end sets the
 * flag on the effect component. That component also holds whether the effect was started and
 * whether a time stop paused it.
 */
import {
  BattleSlowMotion,
  BattleSystem,
  BattleTimeStop,
  EffectAnimationComponent,
  NodeComponent,
  SkillEffectComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { type Clip, ClipPlayer } from "#engine";
import { nodeOf } from "../entityNodes";

/** Plays the clips of skill and buff effects, slowed and paused along with the battle. */
export class EffectAnimationSystem extends BattleSystem {
  constructor() {
    super([EffectAnimationComponent, NodeComponent]);
  }

  override process(entities: readonly Entity[]): void {
    const slowMotion = BattleSlowMotion.getScale();
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i]!;
      const effect = entity.getComponent(EffectAnimationComponent);
      const player = effect && resolveAnimation(entity, effect);
      if (!effect || !player) continue;
      if (!effect.started) play(player, effect);
      effect.started = true;
      // Comes after the start, so that an effect born in a time stop is held in the same update.
      this.syncTimeStop(entity, player, effect);
      // Every clip gets the speed, not just the playing one, because the next of a sequence starts
      // from a callback between updates.
      for (const clip of player.clips) if (clip) player.state(clip.name)!.speed = slowMotion;
    }
  }

  private syncTimeStop(entity: Entity, player: ClipPlayer, effect: EffectAnimationComponent): void {
    const paused = BattleTimeStop.shouldPauseEntity(this.resolveOwner(entity, effect));
    // The player is touched only when the state changes, not on each update.
    if (paused === effect.pausedByTimeStop) return;
    effect.pausedByTimeStop = paused;
    if (paused) player.pause();
    else player.resume();
  }

  /**
   * The caster of a skill effect goes before the owner noted on the effect; an id of 0 counts as
   * no caster.
   */
  private resolveOwner(entity: Entity, effect: EffectAnimationComponent): Entity | null {
    const casterId = entity.getComponent(SkillEffectComponent)?.casterId ?? 0;
    return this.battle.findEntityById(casterId > 0 ? casterId : effect.ownerEntityId);
  }
}

function resolveAnimation(entity: Entity, { childName }: EffectAnimationComponent): ClipPlayer | null {
  const node = nodeOf(entity);
  if (!node) return null;
  return node.child(childName)?.getComponent(ClipPlayer) ?? node.findComponent(ClipPlayer);
}

function play(player: ClipPlayer, effect: EffectAnimationComponent): void {
  const clips = player.clips.filter((clip): clip is Clip => clip !== null);
  if (clips.length === 0) return;
  const single = effect.playMode === "default" || clips.length === 1;
  const sequence = single ? [player.defaultClip ?? clips[0]!] : clips;
  const loopsLast = !single && effect.playMode === "sequence_loop_last";
  const last = sequence.length - 1;
  let index = 0;

  const playCurrent = () => {
    const { name, loop } = sequence[index]!;
    // A pooled node remembers the wrap mode of its previous use.
    player.state(name)!.loop = loop || (loopsLast && index === last);
    player.play(name);
  };
  effect.finished = false;
  // Listeners left from an earlier use would otherwise advance their old sequence and mark their
  // old effect.
  player.finished.clear();
  player.finished.on(() => {
    if (index === last) {
      effect.finished = true;
      return;
    }
    index++;
    playCurrent();
  });
  playCurrent();
}
