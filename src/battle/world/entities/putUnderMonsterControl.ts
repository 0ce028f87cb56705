import { type Entity, NavAgent } from "#ecs";
import { v2Copy } from "#framework";
import { TransformComponent } from "../components/body";
import { MonsterAIComponent, MonsterTerritoryComponent } from "../components/monster";
import { PlayerInputComponent, TargetComponent } from "../components/unit";
import { acquirePooled } from "./pooling";
import { isAlive } from "./unitRules";

const UNBOUNDED_TERRITORY_RADIUS = 99999;

/** Hands a hero-shaped unit, such as a duel's opponent or its clone, over to the monster AI. */
export function putUnderMonsterControl(unit: Entity, target: Entity | null, dormant: boolean): void {
  // With this record the player's command system would stop the unit again in every frame.
  unit.removeComponent(PlayerInputComponent);
  unit.getOrCreateComponent(NavAgent).enabled = false;
  acquirePooled(unit, MonsterAIComponent).dormant = dormant;
  acquirePooled(unit, TargetComponent).targetEntityId = isAlive(target) ? target.id : 0;
  const territory = acquirePooled(unit, MonsterTerritoryComponent);
  v2Copy(acquirePooled(unit, TransformComponent).position, territory.birthPos);
  territory.territoryRadius = UNBOUNDED_TERRITORY_RADIUS;
}
