import { BattleAttributesComponent, EntityTags, HealthComponent, MonsterIdComponent } from "#battle/world";
import type { EcsScene, Entity } from "#ecs";
import { numberToLong, type t_dungeon_monster } from "#protocol";

/** `hp` travels as a signed 32-bit number; more would arrive negative, and the monster would be gone on the next run. */
const MAX_REPORTED_HP = 2 ** 31 - 1;

/** The living monsters, as the report of a lost dungeon lists them. */
export function remainingMonsters(scene: EcsScene): t_dungeon_monster[] {
  return scene.entities.flatMap((entity) => (entity.tag === EntityTags.ENEMY ? describe(entity) : []));
}

function describe(entity: Entity): t_dungeon_monster | [] {
  const health = entity.getComponent(HealthComponent);
  const monster = entity.getComponent(MonsterIdComponent);
  if (!health?.isAlive() || !monster?.monsterId) return [];
  const attributes = entity.getComponent(BattleAttributesComponent)?.values ?? [];
  return {
    id: numberToLong(monster.serverMonsterId || entity.id),
    base_id: monster.monsterId,
    waves_id: monster.waveId,
    hp: Math.min(MAX_REPORTED_HP, Math.trunc(health.current)),
    attr_list: attributes.map(({ id, val }) => ({ id, val: numberToLong(val) })),
  };
}
