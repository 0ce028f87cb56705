/*
 * Gives each living monster one decision per frame and stores the outcome in `ai.state`: a stun or
 * a missing target means Idle, a running cast or a target in reach means Attack, and anything else
 * means Chase. The state is also an input, because the reach test of the next frame is more
 * generous to a unit that was attacking. Strikes are not carried out here; the system leaves a
 * request in `CastIntentComponent`. Movement has two drivers, the `NavAgent` and the
 * `MovementComponent`, and `stand` silences both before a unit attacks, idles or walks by direct
 * steering.
 */
import { CombatAPI } from "#battle/combat";
import {
  AnimationStateComponent,
  acquirePooled,
  BattleSystem,
  BattleTimeStop,
  CastIntentComponent,
  CastStateComponent,
  ColliderComponent,
  HealthComponent,
  isAlive,
  isAttacking,
  isStunned,
  isUnitDiedAnimation,
  MonsterAIComponent,
  type MonsterAIState,
  MonsterTerritoryComponent,
  MovementComponent,
  TargetComponent,
  TransformComponent,
  UnitAnimationName,
} from "#battle/world";
import { type Entity, NavAgent } from "#ecs";
import type { Point } from "#engine";
import { v2, v2DistSqr } from "#framework";
import { changeLocomotion, directionBetween, FALLBACK_SPEED, faceAlong, halt, walk } from "./steering";
import { basicSkillOf } from "./targeting";

/** A monster that is attacking keeps standing until its target is this far beyond its range. */
const RESUME_CHASE_MARGIN = 20;

/** Sends monsters, the opponent of a duel and its clones straight at the nearest hero, to strike with their basic attack. */
export class MonsterAISystem extends BattleSystem {
  /**
   * Scratch points shared by all units, so that no vectors are built per frame. Their contents
   * hold only until the next unit is handled.
   */
  private readonly ownCenter = v2();
  private readonly otherCenter = v2();
  private readonly direction = v2();

  constructor() {
    super([MonsterAIComponent, MonsterTerritoryComponent, TransformComponent, NavAgent]);
  }

  override process(units: readonly Entity[]): void {
    // During a time stop nothing is touched, so states, targets and requests are the same when the
    // world resumes.
    if (BattleTimeStop.isActive()) return;
    const players = this.battle.queryCache.getAlivePlayers(this.battle);
    for (let i = 0; i < units.length; i++) {
      const unit = units[i];
      if (!unit.getComponent(HealthComponent)?.isAlive()) continue;
      const ai = unit.getComponent(MonsterAIComponent)!;
      // `ai.state` still holds the previous frame's state while `decide` runs, and
      // `attackWithinReach` depends on that.
      ai.state = this.decide(unit, ai, players);
    }
  }

  private decide(unit: Entity, ai: MonsterAIComponent, players: readonly Entity[]): MonsterAIState {
    // Tested before the target is chosen, so a stunned unit keeps the target id it had.
    if (isStunned(unit)) {
      interrupt(unit);
      return "Idle";
    }
    const target = ai.dormant ? null : this.pickNearestAlivePlayer(unit, players);
    acquirePooled(unit, TargetComponent).targetEntityId = target?.id ?? 0;
    if (!target) {
      stand(unit);
      // An attack that is still playing keeps its animation, even though the target has gone.
      if (!isAttacking(unit)) changeLocomotion(unit, UnitAnimationName.Idle);
      return "Idle";
    }
    // The order matters: while a cast is under way the reach test is skipped, so no second request
    // is made and the unit stands even if its target walks off.
    if (acquirePooled(unit, CastStateComponent).phase !== "Idle" || attackWithinReach(unit, ai, target)) {
      stand(unit);
      return "Attack";
    }
    const goal = target.getComponent(TransformComponent)!.position;
    // A side-scrolling battle steers in a straight line; other modes leave the route to the agent.
    if (this.battle.battleMode === "sideScroll") this.applyDirectChase(unit, goal);
    else navigateTo(unit, goal);
    return "Chase";
  }

  /** By the distance of their body centres; of equals the first. */
  private pickNearestAlivePlayer(unit: Entity, players: readonly Entity[]): Entity | null {
    let nearest: Entity | null = null;
    let nearestSquared = Number.POSITIVE_INFINITY;
    findBodyCenter(unit, this.ownCenter);
    for (let i = 0; i < players.length; i++) {
      const player = players[i];
      // The second test also fills `otherCenter`, which the next line reads.
      if (!isAlive(player) || !findBodyCenter(player, this.otherCenter)) continue;
      const squared = v2DistSqr(this.ownCenter, this.otherCenter);
      // Squared distances order the same way as real ones, and `>=` lets the first of two equals
      // win.
      if (squared >= nearestSquared) continue;
      nearest = player;
      nearestSquared = squared;
    }
    return nearest;
  }

  private applyDirectChase(unit: Entity, goal: Readonly<Point>): void {
    const { direction } = this;
    const transform = unit.getComponent(TransformComponent)!;
    const movement = unit.getComponent(MovementComponent);
    // Switches the agent off before the unit is moved directly, and leaves it standing if no
    // direction can be found.
    stand(unit);
    if (!movement || !directionBetween(transform.position, goal, direction)) return;
    walk(movement, direction);
    faceAlong(transform, direction.x);
    if (!isAttacking(unit)) changeLocomotion(unit, UnitAnimationName.Run);
  }
}

/**
 * Asks for the basic attack when it is ready and the target is in range.
 * @returns whether the unit is near enough to stand
 */
function attackWithinReach(unit: Entity, ai: MonsterAIComponent, target: Entity): boolean {
  const skill = basicSkillOf(unit);
  if (!skill) return false;
  if (!CombatAPI.isBodyEdgeWithinRange(unit, target, skill.range)) {
    // Two thresholds stop the unit from flickering between states. With a range of 50, a chaser
    // halts at a gap of 50, but an attacker sets off again only beyond 70.
    return ai.state === "Attack" && CombatAPI.isBodyEdgeWithinRange(unit, target, skill.range + RESUME_CHASE_MARGIN);
  }
  // The cooldown holds back the request, not the standing: a unit in range waits where it is.
  if (acquirePooled(unit, CastStateComponent).cooldownLeftSec <= 0) {
    acquirePooled(unit, CastIntentComponent).requestBasic(skill.id, target.id, "auto");
  }
  return true;
}

/** A stun ends the cast; cooldowns and the target stay. */
function interrupt(unit: Entity): void {
  // The pending request goes as well, or the strike could start after the cast had been reset.
  acquirePooled(unit, CastIntentComponent).clear();
  acquirePooled(unit, CastStateComponent).resetToIdle();
  stand(unit);
  const animation = unit.getComponent(AnimationStateComponent);
  if (animation && !isUnitDiedAnimation(animation.state)) animation.requestLocomotion(UnitAnimationName.Idle);
}

function stand(unit: Entity): void {
  const agent = unit.getComponent(NavAgent)!;
  agent.enabled = false;
  agent.stop();
  halt(unit);
}

/**
 * Called anew in each chasing frame, which undoes the disabling by `stand` and lets the
 * destination follow a moving target. The coordinates are copied, so the agent does not share the
 * target's own position object.
 */
function navigateTo(unit: Entity, goal: Readonly<Point>): void {
  const agent = unit.getComponent(NavAgent)!;
  agent.enabled = true;
  agent.maxSpeed = unit.getComponent(MovementComponent)?.speed ?? FALLBACK_SPEED;
  agent.destination.x = goal.x;
  agent.destination.y = goal.y;
}

/** @returns false for a unit that has no position */
function findBodyCenter(unit: Entity, out: Point): boolean {
  const transform = unit.getComponent(TransformComponent);
  if (!transform) return false;
  const body = unit.getComponent(ColliderComponent);
  // A collider may sit off the unit's origin: position 100 with offset 5 gives centre 105. Without
  // a collider the position itself counts.
  out.x = transform.position.x + (body ? body.offsetX : 0);
  out.y = transform.position.y + (body ? body.offsetY : 0);
  return true;
}
