import {
  BattleSystem,
  destroyAndRecycle,
  EntityTags,
  HealthComponent,
  MonsterIdComponent,
  NodeComponent,
  UnitNodePool,
} from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { DropItemSpawner } from "../drops/DropItemSpawner";

const DEATH_DELAY_SEC = 2;
/** So that a wave that dies at once does not stall one frame. */
const MAX_PER_FRAME = 10;

/** Reports each dead monster to the server once, and removes dead enemies that their death animation has not. */
export class DeadEntityCleanupSystem extends BattleSystem {
  /** In battle time. A record goes with its entity, whoever destroys it. */
  private readonly deathTimes = new WeakMap<Entity, { readonly sec: number }>();

  constructor() {
    super([HealthComponent]);
  }

  override process(units: readonly Entity[]): void {
    let removed = 0;
    for (let i = 0; i < units.length && removed < MAX_PER_FRAME; i++) {
      const unit = units[i];
      if (unit.tag !== EntityTags.ENEMY || unit.isDestroyed) continue;
      const death = this.deathTimes.get(unit);
      if (unit.getComponent(HealthComponent)!.isAlive()) {
        if (death) this.deathTimes.delete(unit);
      } else if (!death) {
        this.deathTimes.set(unit, { sec: ecsTime.total });
        reportKill(unit);
      } else if (ecsTime.total - death.sec >= DEATH_DELAY_SEC) {
        UnitNodePool.getInstance().release(unit.getComponent(NodeComponent)?.node ?? null);
        destroyAndRecycle(unit);
        removed++;
      }
    }
  }
}

/** Every report records a position, also without a node: the replies find their places by order alone. */
function reportKill(unit: Entity): void {
  const monsterId = unit.getComponent(MonsterIdComponent)?.monsterId ?? 0;
  if (monsterId <= 0) return;
  const node = unit.getComponent(NodeComponent)?.node;
  DropItemSpawner.recordKill({ x: node?.worldX ?? 0, y: node?.worldY ?? 0 });
  NetUtil.send(c2s_proto_id.c2s_kill_monster, { base_monster_id: monsterId });
}
