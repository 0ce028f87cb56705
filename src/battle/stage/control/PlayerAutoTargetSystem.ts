/*
 * Fills `TargetComponent` for driven, living units: a selectable target stays, however far away it
 * is, and a lost one is replaced by the nearest enemy within the search radius.
 */
import {
  BattleSystem,
  CastStateComponent,
  isAlive,
  SkillBookComponent,
  TargetComponent,
  TransformComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { findNearestEnemy, isDrivenUnit, isSelectableEnemy, searchRadiusOf } from "./targeting";

/** Keeps the target of the hero and its clones while it is valid, and otherwise picks the nearest enemy in sight. */
export class PlayerAutoTargetSystem extends BattleSystem {
  constructor() {
    super([SkillBookComponent, TargetComponent, TransformComponent]);
  }

  override process(units: readonly Entity[]): void {
    for (let i = 0; i < units.length; i++) if (isDrivenUnit(units[i]) && isAlive(units[i])) this.chooseTarget(units[i]);
  }

  private chooseTarget(unit: Entity): void {
    const { battle } = this;
    // A cast in progress keeps the target it was started with, even if that enemy has died
    // meanwhile.
    if (unit.getComponent(CastStateComponent)?.phase === "Casting") return;
    const target = unit.getComponent(TargetComponent)!;
    if (isSelectableEnemy(battle.findEntityById(target.targetEntityId))) return;
    const enemies = battle.queryCache.getAliveEnemies(battle);
    // 0 stands for no target, so a stale id does not linger when nobody is in sight.
    target.targetEntityId = findNearestEnemy(unit, enemies, searchRadiusOf(unit))?.id ?? 0;
  }
}
