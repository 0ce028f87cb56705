/*
 * Writes a hero's components from its table row, the mount options and the attribute list.
 * CombatUnitFactory calls addIdentity, addBody and addVitals in one go, and addAttack only after
 * the skills and runes. addVitals fills BattleAttributesComponent and addAttack reads it back, so
 * the order between them must stay. acquirePooled also hands back a component the entity already
 * has, which is how the later functions reach what earlier code has set.
 */
import { normalizeSoundName } from "#battle/stage";
import * as world from "#battle/world";
import { acquirePooled, type MountOptions } from "#battle/world";
import { BattleAttributeId, type HeroRow, RATIO_SCALE } from "#data";
import type { Entity } from "#ecs";
import { Box, type GameNode } from "#engine";
import { logger } from "#framework";

const attributeLog = logger("BattleAttr");

/**
 * A floor for slow units, not a default: a speed of 5 becomes 10, whereas 0 or less becomes 200.
 */
const MIN_MOVE_SPEED = 10;
const DEFAULT_MOVE_SPEED = 200;
const DEFAULT_BODY_RADIUS = 30;
const DEFAULT_MAX_HP = 10000;
const DEFAULT_MANA = 50;

/** Who the hero is, and the records that its control and its casts work on. */
export function addIdentity({ entity, isLocalPlayer }: MountOptions, name: string, row: HeroRow | null): void {
  // The hero id was set by whoever created the entity and is left as it is.
  const hero = acquirePooled(entity, world.HeroIdComponent);
  hero.sound1 = normalizeSoundName(row?.sound1);
  hero.sound2 = normalizeSoundName(row?.sound2);
  hero.sound2Played = false;
  acquirePooled(entity, world.NameComponent).displayName = name;
  // Joins the roles the creator has already added, so an arena enemy is a NetworkPlayer as well.
  acquirePooled(entity, world.TagComponent).add(isLocalPlayer ? "Player" : "NetworkPlayer");
  acquirePooled(entity, world.AnimationStateComponent).requestLocomotion(world.UnitAnimationName.Idle);
  acquirePooled(entity, world.TransformComponent);
  acquirePooled(entity, world.PlayerInputComponent);
  acquirePooled(entity, world.MapTranslucencyComponent);
  acquirePooled(entity, world.TargetComponent);
  acquirePooled(entity, world.StatsComponent);
  acquirePooled(entity, world.CastIntentComponent);
  acquirePooled(entity, world.CastStateComponent);
}

export function addBody(entity: Entity, node: GameNode, row: HeroRow | null): void {
  const collider = acquirePooled(entity, world.ColliderComponent);
  // A missing row, a missing size or a list that is too short ends as 0 and so leads to the
  // circle.
  const [width = 0, height = 0] = row?.model_size ?? [];
  if (width > 0 && height > 0) {
    collider.colliderType = "rect";
    collider.width = Math.trunc(width);
    collider.height = Math.trunc(height);
    // Half of the truncated height: 81.6 gives a height of 81 and an offset of 40.5, while the Box
    // keeps the exact 81.6.
    collider.offsetY = collider.height / 2;
    node.ensureComponent(Box).setSize(width, height);
  } else {
    collider.colliderType = "circle";
    collider.radius = collider.offsetY = DEFAULT_BODY_RADIUS;
  }
}

/** Everything that follows from the attribute list, but for the attack. */
export function addVitals({ entity, attrList, battleAttrLogLabel }: MountOptions): void {
  const attributes = acquirePooled(entity, world.BattleAttributesComponent);
  attributes.setFromList(attrList);
  logBattleAttributes(battleAttrLogLabel, attributes.values);
  // A negative value becomes 0, so the "||" defaults below cover it too.
  const positive = (id: BattleAttributeId) => Math.max(0, attributes.getValue(id));

  const speed = positive(BattleAttributeId.MoveSpeed);
  acquirePooled(entity, world.MovementComponent).speed = Math.max(MIN_MOVE_SPEED, speed || DEFAULT_MOVE_SPEED);

  const health = acquirePooled(entity, world.HealthComponent);
  health.current = health.max = Math.trunc(positive(BattleAttributeId.MaxHp) || DEFAULT_MAX_HP);
  const mana = acquirePooled(entity, world.ManaComponent);
  // Mana that already has a positive maximum is kept, current value included.
  if (mana.max <= 0) mana.current = mana.max = DEFAULT_MANA;

  const defense = acquirePooled(entity, world.DefenseComponent);
  defense.defense = Math.trunc(positive(BattleAttributeId.Defense));
  // RATIO_SCALE stands for a full chance; anything above it still gives 1.
  defense.dodgeRate = Math.min(1, positive(BattleAttributeId.DodgePercent) / RATIO_SCALE);
  acquirePooled(entity, world.DamageAdjustmentComponent).adjustment = positive(BattleAttributeId.LevelAdjustment) || 1;
}

/** From here on the unit casts. */
export function addAttack({ entity, isLocalPlayer = false }: MountOptions): void {
  const autoCast = acquirePooled(entity, world.AutoSkillCastComponent);
  autoCast.enabled = true;
  // Only the local player's casts depend on the auto battle setting; the others cast regardless of
  // it.
  autoCast.requireAutoBattleEnabled = isLocalPlayer;

  const attributes = acquirePooled(entity, world.BattleAttributesComponent);
  const attack = acquirePooled(entity, world.AttackComponent);
  // The power is a whole number of at least 0, but the speed below is taken over as it is: 1000.5
  // stays 1000.5.
  attack.attackPower = Math.max(0, Math.trunc(attributes.getValue(BattleAttributeId.Attack)));
  attack.attackSpeed = attributes.getValue(BattleAttributeId.AttackSpeed);
}

function logBattleAttributes(label: string | undefined, values: readonly world.BattleAttribute[]): void {
  if (!label || values.length === 0) return;
  attributeLog.debug(`[${label}] ${values.map(({ id, val }) => `${id}==${val}`).join(", ")}`);
}
