/*
 * Orders sibling nodes by depth, so that drawing order follows the height of the feet. An update
 * groups the entities by the parent of their active node, refreshes their depth values, then sorts
 * some of the groups and empties them all. The tick counter drives both the refresh and the choice
 * of groups.
 */
import { DepthComponent, getFootY, NodeComponent, TransformComponent } from "#battle/world";
import { EcsSystem, type Entity } from "#ecs";
import { type GameNode, isValid } from "#engine";
import { activeNodeOf, nodeOf } from "../entityNodes";

/** Each layer is sorted in one of so many updates. */
const SLICE_COUNT = 3;

/** Draws units with lower feet in front of the others on their layer. Not installed by default. */
export class DepthSortSystem extends EcsSystem {
  private tick = 0;
  /** By parent node; the lists are reused. */
  private readonly groups = new Map<GameNode, Entity[]>();

  constructor() {
    super([NodeComponent, TransformComponent, DepthComponent]);
  }

  override process(entities: readonly Entity[]): void {
    this.tick++;
    for (const entity of entities) {
      const parent = activeNodeOf(entity)?.parent;
      if (!parent) continue;
      this.refreshDepth(entity);
      const group = this.groups.get(parent);
      if (group) group.push(entity);
      else this.groups.set(parent, [entity]);
    }
    let number = 0;
    for (const [parent, group] of this.groups) {
      if (!isValid(parent)) this.groups.delete(parent);
      // Empty groups take no number. With groups 0 to 3, tick 4 sorts group 1 alone, since 4 % 3
      // is 1.
      if (group.length > 0 && number++ % SLICE_COUNT === this.tick % SLICE_COUNT) sortSiblings(group);
      // Skipped groups are emptied too, or their entities would be listed twice next time.
      group.length = 0;
    }
  }

  override onDestroy(): void {
    this.groups.clear();
  }

  private refreshDepth(entity: Entity): void {
    const depth = entity.getComponent(DepthComponent)!;
    // NaN and values below 1 become 1, a refresh in each update; 2.9 becomes 2.
    const frequency = Math.max(1, Math.trunc(depth.updateFrequency) || 0);
    if (this.tick % frequency === 0) depth.depthValue = depth.zOffset - getFootY(entity);
  }
}

function byDepth(a: Entity, b: Entity): number {
  return a.getComponent(DepthComponent)!.depthValue - b.getComponent(DepthComponent)!.depthValue;
}

function sortSiblings(group: Entity[]): void {
  group.sort(byDepth);
  for (let index = 0; index < group.length; index++) nodeOf(group[index]!)!.siblingIndex = index;
}
