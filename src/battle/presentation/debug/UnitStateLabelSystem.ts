/*
 * Each frame this overwrites the name label of every enemy that has one with a text for its state.
 * UnitNameLabelSystem writes a name only once, so the state text stays.
 */
import { EntityTags, HealthComponent, isDeathLocked, MonsterAIComponent, NodeComponent } from "#battle/world";
import { EcsSystem, type Entity } from "#ecs";
import { nameLabelOf } from "../bars/UnitNameLabelSystem";

const DEAD = "死亡";
const IDLE = "待机";
const STATE_TEXTS: Readonly<Record<string, string>> = { Attack: "攻击", Chase: "追击", Return: "返回", Dead: DEAD };

/** Writes each monster's AI state in place of its name. For development; not installed by default. */
export class UnitStateLabelSystem extends EcsSystem {
  constructor() {
    super([NodeComponent]);
  }

  override process(entities: readonly Entity[]): void {
    for (const entity of entities) {
      const label = entity.tag === EntityTags.ENEMY ? nameLabelOf(entity) : null;
      if (label) label.text = stateTextOf(entity);
    }
  }
}

function stateTextOf(entity: Entity): string {
  // Death comes first, because the AI state of a dead monster may still say Chase. A unit without
  // hit points of its own does not count as dead.
  if (isDeathLocked(entity) || entity.getComponent(HealthComponent)?.isAlive() === false) return DEAD;
  return STATE_TEXTS[entity.getComponent(MonsterAIComponent)?.state ?? ""] ?? IDLE;
}
