import { registerRecord } from "#ecs";
import { v2 } from "#framework";
import type { PlayerOp } from "../events/SceneEvent";

export class NameComponent {
  displayName = "";
}

export type UnitRole = "Player" | "NetworkPlayer" | "Enemy" | "ArenaEnemy" | "Clone";

/** The roles of a unit, finer than the entity's numeric tag. */
export class TagComponent {
  readonly tags: Set<UnitRole>;

  constructor(...roles: UnitRole[]) {
    this.tags = new Set(roles);
  }

  has(role: UnitRole): boolean {
    return this.tags.has(role);
  }

  add(role: UnitRole): void {
    this.tags.add(role);
  }

  delete(role: UnitRole): void {
    this.tags.delete(role);
  }
}

export class TargetComponent {
  /** 0: none. The entity may be dead or gone. */
  targetEntityId = 0;
  targetType = "enemy";
}

export abstract class DeathSounds {
  /** Played at the moment of death. */
  sound1 = "";
  /** Played at the first event of the death animation. */
  sound2 = "";
  sound2Played = false;
}

export class HeroIdComponent extends DeathSounds {
  /** Row of `base_hero`. */
  heroId = 0;
}

export class DeathLockComponent {
  /** True while the unit's death is played out: nothing else may drive it. */
  locked = false;
}

export class PlayerInputComponent {
  readonly moveDir = v2();
  /** What the input asks for; the real motion is in `MovementComponent`. */
  isMoving = false;
  readonly pendingOps: PlayerOp[] = [];
  /** While above 0, the automatic attack leaves the unit to the player. */
  manualOverrideLeftSec = 0;

  push(op: PlayerOp): void {
    this.pendingOps.push(op);
  }
}

/** Marks a unit as a summoned clone, which fights but is never hit. */
export class SummonedCloneLifetimeComponent {
  ownerEntityId = 0;
  skillId = 0;
  timeLeftSec = 0;
}

registerRecord("Name", NameComponent);
registerRecord("Tag", TagComponent);
registerRecord("Target", TargetComponent);
registerRecord("HeroId", HeroIdComponent);
registerRecord("DeathLock", DeathLockComponent);
registerRecord("PlayerInput", PlayerInputComponent);
registerRecord("SummonedCloneLifetime", SummonedCloneLifetimeComponent);
