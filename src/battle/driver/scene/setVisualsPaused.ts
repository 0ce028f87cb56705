import { BattleSlowMotion, EffectAnimationComponent, NodeComponent, SpineAnimationComponent } from "#battle/world";
import type { EcsScene } from "#ecs";
import { ClipPlayer, isValid, Skeleton } from "#engine";

/** Skeletons and clips are moved by the engine, so they would play on while the world stands still. */
export function setVisualsPaused(scene: EcsScene, paused: boolean): void {
  for (const entity of scene.entities) {
    const node = entity.getComponent(NodeComponent)?.node;
    if (!node || !isValid(node)) continue;

    const skeleton = node.findComponent(Skeleton);
    const ownSpeed = entity.getComponent(SpineAnimationComponent)?.timeScale ?? 1;
    if (skeleton) skeleton.timeScale = paused ? 0 : ownSpeed * BattleSlowMotion.getScale();

    // A pooled node that has come since the last frame still has the pose of its previous use.
    const isUnposed = skeleton?.animation === "" || entity.getComponent(EffectAnimationComponent)?.started === false;
    if (isUnposed) node.active = !paused;

    for (const clips of node.findComponents(ClipPlayer)) {
      if (paused) clips.pause();
      else clips.resume();
    }
  }
}
