import { type IGameSceneFacade, NodeComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { type GameNode, isValid } from "#engine";

/** The node under which a unit's effects are shown: the effect layer, else as near to the unit's own node as can be. */
export function findEffectParent(scene: IGameSceneFacade, unit: Entity): GameNode | null {
  if (isValid(scene.effectLayerNode)) return scene.effectLayerNode;
  const node = unit.getComponent(NodeComponent)?.node;
  if (!isValid(node)) return null;
  return isValid(node.parent) ? node.parent : node;
}
