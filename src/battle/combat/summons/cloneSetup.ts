import {
  AttackComponent,
  acquirePooled,
  BattleAttributesComponent,
  DamageAdjustmentComponent,
  DefenseComponent,
  EntityTags,
  HealthComponent,
  type IGameSceneFacade,
  isDormant,
  MovementComponent,
  NodeComponent,
  putUnderMonsterControl,
  SkillBookComponent,
  StatusEffectComponent,
  StatusEffectType,
  TagComponent,
  TransformComponent,
  UnitNodePath,
} from "#battle/world";
import { BattleAttributeId as Attr } from "#data";
import type { Entity } from "#ecs";
import { type GameNode, isValid, Opacity, type Point } from "#engine";
import { numberToLong, type t_attr } from "#protocol";
import { toFactor } from "../damage/BattleDamageCalculator";
import { getFacingX } from "../damage/bodyGeometry";

const CLONE_SPREAD = 50;
const CLONE_FORWARD_OFFSET = 40;
/** Every second clone stands this much higher. */
const CLONE_ROW_OFFSET = 16;
const CLONE_OPACITY = 255;

const INHERITED_STATUS_TYPES = [
  StatusEffectType.HOT,
  StatusEffectType.INVINCIBLE,
  StatusEffectType.ATTRIBUTE,
  StatusEffectType.BLOCK,
];

/** The row of clones is centred a little in front of the source; its order is not mirrored. */
export function getCloneSpawnOffset(source: Entity, cloneCount: number, index: number): Point {
  return {
    x: getFacingX(source) * CLONE_FORWARD_OFFSET + (index - (cloneCount - 1) / 2) * CLONE_SPREAD,
    y: index % 2 === 0 ? 0 : CLONE_ROW_OFFSET,
  };
}

/**
 * A share of the source's attack, its speeds, and none of its bonuses. Of the attack percentage only what the source
 * has gained in this battle counts: the rest is already in its attack.
 */
export function buildCloneAttrList(source: Entity, attackRatio: number): t_attr[] {
  const attack = source.getComponent(AttackComponent);
  const attributes = source.getComponent(BattleAttributesComponent);
  const attackPower = (attack?.attackPower ?? 0) * toFactor(attributes?.getGainedValue(Attr.AttackPercent) ?? 0);
  const values: [Attr, number][] = [
    [Attr.Attack, Math.max(1, Math.round(attackPower * attackRatio))],
    [Attr.Defense, Math.max(0, source.getComponent(DefenseComponent)?.defense ?? 0)],
    [Attr.MaxHp, Math.max(1, source.getComponent(HealthComponent)?.max ?? 1)],
    [Attr.MoveSpeed, Math.max(0, Math.round(source.getComponent(MovementComponent)?.speed ?? 0))],
    [Attr.AttackSpeed, Math.max(0, Math.round(attack?.attackSpeed ?? 0))],
    [Attr.AttackSpeedPercent, attributes?.getValue(Attr.AttackSpeedPercent) ?? 0],
  ];
  return values.map(([id, value]) => ({ id, val: numberToLong(value) }));
}

/** Turns a freshly assembled hero into a clone that knows nothing but a basic attack. */
export function configureClone(scene: IGameSceneFacade, source: Entity, clone: Entity, basicSkillId: number): void {
  const skillBook = acquirePooled(clone, SkillBookComponent);
  skillBook.setSkills([]);
  skillBook.basicSkillId = basicSkillId;
  const adjustment = source.getComponent(DamageAdjustmentComponent)?.adjustment ?? 1;
  acquirePooled(clone, DamageAdjustmentComponent).adjustment = adjustment;
  configureCloneSide(scene, source, clone);
  inheritCloneBuffs(source, clone);
  configureCloneNode(source, clone);
  const health = clone.getComponent(HealthComponent);
  if (health) health.current = health.max;
}

function configureCloneSide(scene: IGameSceneFacade, source: Entity, clone: Entity): void {
  const isEnemy = clone.tag === EntityTags.ENEMY;
  const roles = acquirePooled(clone, TagComponent);
  for (const role of ["Player", "NetworkPlayer", "Enemy"] as const) roles.delete(role);
  roles.add(isEnemy ? "Enemy" : "Player");
  roles.add("Clone");
  if (isEnemy) putUnderMonsterControl(clone, scene.playerEntity, isDormant(source));
}

const isCloneInheritableBuff = (type: StatusEffectType): boolean => INHERITED_STATUS_TYPES.includes(type);

/** The copies run out when the source's own do, and count in full whatever the clone's share of attack. */
function inheritCloneBuffs(source: Entity, clone: Entity): void {
  for (const effect of source.getComponent(StatusEffectComponent)?.effects ?? []) {
    if (effect.timeLeft <= 0 || !isCloneInheritableBuff(effect.type)) continue;
    clone.getOrCreateComponent(StatusEffectComponent).effects.push({ ...effect });
  }
}

function configureCloneNode(source: Entity, clone: Entity): void {
  const node = clone.getComponent(NodeComponent)?.node;
  if (!isValid(node)) return;
  const { position } = acquirePooled(clone, TransformComponent);
  node.x = position.x;
  node.y = position.y;
  keepSourceAboveClone(source.getComponent(NodeComponent)?.node ?? null, node);
  const healthBar = node.findByPath(UnitNodePath.barGroup);
  if (healthBar) healthBar.active = false;
  node.ensureComponent(Opacity).opacity = CLONE_OPACITY;
}

function keepSourceAboveClone(source: GameNode | null, clone: GameNode): void {
  if (!isValid(source) || !source.parent || source.parent !== clone.parent) return;
  clone.siblingIndex = source.siblingIndex;
  source.siblingIndex = source.parent.children.length - 1;
}
