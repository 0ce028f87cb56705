import {
  BattleTimeStop,
  destroyAndRecycle,
  EffectNodePool,
  EntityTags,
  isUntargetableClone,
  NodeComponent,
  UnitNodePool,
} from "#battle/world";
import type { EcsScene, Entity } from "#ecs";

/** Ends entities together with their nodes, of which the entity layer knows nothing. */
export class GameSceneCleanup {
  static releaseEntityNode(entity: Entity): void {
    const holder = entity.getComponent(NodeComponent);
    if (!holder) return;
    UnitNodePool.getInstance().release(holder.node);
    holder.node = null;
  }

  static destroyEntityWithNode(entity: Entity): void {
    GameSceneCleanup.releaseEntityNode(entity);
    destroyAndRecycle(entity);
  }

  static destroyEnemiesAndSummons(scene: EcsScene): void {
    const doomed = scene.entities.filter((entity) => entity.tag === EntityTags.ENEMY || isUntargetableClone(entity));
    for (const entity of doomed) GameSceneCleanup.destroyEntityWithNode(entity);
  }

  /** For the end of a scene, when the pools are emptied anyway: the nodes are destroyed, the entities stay. */
  static releaseAllEntityNodes(scene: EcsScene): void {
    for (const entity of scene.entities) {
      const holder = entity.getComponent(NodeComponent);
      if (!holder) continue;
      holder.node?.destroy();
      holder.node = null;
    }
  }

  static clearBattleRuntimePools(): void {
    UnitNodePool.getInstance().clear();
    EffectNodePool.getInstance().clear();
    BattleTimeStop.clear();
  }
}
