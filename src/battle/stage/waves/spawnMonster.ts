/*
 * Assembles a monster entity in two phases. The first runs synchronously and gives it body,
 * identity, stats, skills and control, so that the caller gets back a complete combatant. The
 * second waits for the pooled node and the skeleton data, each on its own, and either may finish
 * first. The parts share state through the entity's components: later steps call acquirePooled
 * again for a component and count on getting the one an earlier step filled. Since the monster can
 * be destroyed during a wait, both loads check for that before they touch it.
 */
import { SkillConfigManager } from "#battle/combat";
import {
  AnimationStateComponent,
  AttackComponent,
  AutoSkillCastComponent,
  acquirePooled,
  BattleAttributesComponent,
  CastIntentComponent,
  CastStateComponent,
  ColliderComponent,
  DamageAdjustmentComponent,
  DefenseComponent,
  EntityTags,
  HealthComponent,
  type IGameSceneFacade,
  ManaComponent,
  MonsterAIComponent,
  MonsterAttackGrowthComponent,
  MonsterIdComponent,
  MonsterTerritoryComponent,
  MovementComponent,
  NameComponent,
  NodeComponent,
  SkeletonDataRegistry,
  SkillBookComponent,
  SpineAnimationComponent,
  StatsComponent,
  TagComponent,
  TargetComponent,
  TransformComponent,
  UnitAnimationName,
  UnitNodePool,
} from "#battle/world";
import { BattleAttributeId, type MonsterRow, type NumericLoopStage, RATIO_SCALE } from "#data";
import { type Entity, ecsTime, NavAgent } from "#ecs";
import { Box } from "#engine";
import { logger, v2Set } from "#framework";
import { longToNumber, type t_dungeon_monster } from "#protocol";
import { faceAlong } from "../control/steering";
import { normalizeDamageReduc, resolveMonsterInitAttr } from "./monsterStats";
import { normalizeSoundName, resolveNormalAttackSkillIdSync } from "./unitAssets";

const log = logger("WaveSpawnSystem");

/**
 * Used when the max HP attribute is missing, negative or below 1.
 */
const DEFAULT_MAX_HP = 1000;
/**
 * Also the speed of a monster that has no move speed attribute at all.
 */
const MIN_MOVE_SPEED = 10;
/** The navigation agent reaches its top speed in a quarter of a second. */
const ACCELERATION_PER_SPEED = 4;

export interface MonsterSpawn {
  row: MonsterRow;
  x: number;
  y: number;
  /** 0 for the chase monster. */
  waveId: number;
  /**
   * Null leaves the attributes to the survivor or the row.
   */
  numericLoop: NumericLoopStage | null;
  /**
   * Present for a survivor of an earlier run, whose id, remaining health and own attributes it
   * supplies.
   */
  serverMonster?: t_dungeon_monster;
}

/** A monster that can fight at once; its node and its skeleton follow when they arrive. */
export function spawnMonster(battle: IGameSceneFacade, spawn: MonsterSpawn): Entity {
  // Monsters of one row created in the same frame share this name, so it can't serve as a unique
  // key.
  const monster = battle.createEntity(`Monster_${spawn.row.id}_${ecsTime.frames}`);
  monster.tag = EntityTags.ENEMY;
  addBody(monster, spawn, battle.playerEntity);
  addIdentity(monster, spawn);
  // Has to come before addControl, which copies the movement speed set here into the navigation
  // agent.
  addStats(monster, spawn);
  addSkills(monster, spawn.row);
  addControl(monster, spawn);
  // Not awaited, so that spawning never holds up the caller; a failed load leaves a monster that
  // fights unseen.
  void attachNode(battle, monster, spawn.row);
  void attachSkeleton(monster, spawn.row);
  return monster;
}

function addBody(monster: Entity, { row, x, y }: MonsterSpawn, hero: Entity | null): void {
  // Holds no node yet; attachNode fills it in.
  acquirePooled(monster, NodeComponent);
  acquirePooled(monster, AnimationStateComponent).requestLocomotion(UnitAnimationName.Idle);
  const transform = acquirePooled(monster, TransformComponent);
  v2Set(transform.position, x, y);
  // The signed distance to the hero serves as the direction: hero at 120 and monster at 680 give
  // -560. Without a hero it is 0.
  faceAlong(transform, (hero?.getComponent(TransformComponent)?.position.x ?? x) - x);

  const [width = 0, height = 0] = row.model_size ?? [];
  // A row without a usable size gets no collider, and attachNode then sets no box size either.
  if (width <= 0 || height <= 0) return;
  const collider = acquirePooled(monster, ColliderComponent);
  collider.colliderType = "rect";
  collider.width = Math.trunc(width);
  collider.height = Math.trunc(height);
  collider.offsetY = collider.height / 2;
}

function addIdentity(monster: Entity, { row, waveId, serverMonster }: MonsterSpawn): void {
  const identity = acquirePooled(monster, MonsterIdComponent);
  identity.monsterId = row.id;
  identity.monsterType = row.type ?? 0;
  identity.waveId = waveId;
  identity.serverMonsterId = longToNumber(serverMonster?.id);
  identity.damageReduc = normalizeDamageReduc(row.damage_reduc);
  identity.sound1 = normalizeSoundName(row.sound1);
  identity.sound2 = normalizeSoundName(row.sound2);
  acquirePooled(monster, NameComponent).displayName = row.name ?? "";
  acquirePooled(monster, TagComponent).add("Enemy");
}

/** Values exceed 32 bits in late stages, so nothing here may truncate with a bit operation. */
function addStats(monster: Entity, { row, numericLoop, serverMonster }: MonsterSpawn): void {
  const attributes = acquirePooled(monster, BattleAttributesComponent);
  attributes.setFromList(resolveMonsterInitAttr(row, numericLoop, serverMonster));
  // Missing and negative attributes both count as 0, which lets the fallbacks below use a plain
  // `||`.
  const positive = (id: BattleAttributeId) => Math.max(0, attributes.getValue(id));

  const health = acquirePooled(monster, HealthComponent);
  health.max = Math.trunc(positive(BattleAttributeId.MaxHp)) || DEFAULT_MAX_HP;
  // A survivor returns with the health it had left, capped at its maximum: 300 of 1000 stays 300,
  // 1500 becomes 1000. A value of 0 or none means full health.
  health.current = Math.min(serverMonster?.hp || health.max, health.max);
  const defense = acquirePooled(monster, DefenseComponent);
  defense.defense = Math.trunc(positive(BattleAttributeId.Defense));
  // Turns the scaled integer into a fraction, where RATIO_SCALE or more means 1.
  defense.dodgeRate = Math.min(1, positive(BattleAttributeId.DodgePercent) / RATIO_SCALE);
  const attack = acquirePooled(monster, AttackComponent);
  attack.attackPower = Math.trunc(positive(BattleAttributeId.Attack));
  attack.attackSpeed = attributes.getValue(BattleAttributeId.AttackSpeed);
  acquirePooled(monster, DamageAdjustmentComponent).adjustment = positive(BattleAttributeId.LevelAdjustment) || 1;
  acquirePooled(monster, MovementComponent).speed = Math.max(MIN_MOVE_SPEED, positive(BattleAttributeId.MoveSpeed));
  acquirePooled(monster, ManaComponent);
  acquirePooled(monster, StatsComponent);

  const [initial = 0, perAttack = 0, max = 0] = row.monster_atk_add ?? [];
  // All three numbers must be above 0: [5, 0, 50] has a minimum of 0 and adds no growth component.
  if (Math.min(initial, perAttack, max) > 0) {
    acquirePooled(monster, MonsterAttackGrowthComponent).setup(initial, perAttack, max);
  }
}

function addSkills(monster: Entity, row: MonsterRow): void {
  // The column may hold one id, a list or nothing; flattening turns 7 into [7], keeps [7, 8] and
  // makes an empty list of a missing value.
  const skillIds = [row.skills ?? []].flat();
  const book = acquirePooled(monster, SkillBookComponent);
  // The basic attack is found only among skills whose rows are loaded by now, otherwise it is 0.
  // The preload below starts too late to help this call.
  book.setSkills(skillIds, resolveNormalAttackSkillIdSync(skillIds));
  for (const id of book.skillIds) SkillConfigManager.instance.preloadSkill(id);
  acquirePooled(monster, CastIntentComponent);
  acquirePooled(monster, CastStateComponent);
  acquirePooled(monster, AutoSkillCastComponent);
}

function addControl(monster: Entity, { row, x, y }: MonsterSpawn): void {
  acquirePooled(monster, MonsterAIComponent);
  acquirePooled(monster, TargetComponent);
  const territory = acquirePooled(monster, MonsterTerritoryComponent);
  territory.spawnPointId = row.id;
  v2Set(territory.birthPos, x, y);
  const agent = acquirePooled(monster, NavAgent);
  // Reads the speed that addStats has already raised to the minimum; a speed of 200 leads to an
  // acceleration of 800.
  agent.maxSpeed = acquirePooled(monster, MovementComponent).speed;
  agent.acceleration = agent.maxSpeed * ACCELERATION_PER_SPEED;
  v2Set(agent.position, x, y);
  // Destination and position are equal, so the agent has nowhere to go until something gives it a
  // new target.
  v2Set(agent.destination, x, y);
}

async function attachNode(battle: IGameSceneFacade, monster: Entity, row: MonsterRow): Promise<void> {
  const pool = UnitNodePool.getInstance();
  const node = await pool.acquire(battle.enenyLayerNode, monster.name);
  // The monster may have died during the wait. Its node must then go back to the pool, since no
  // component owns it yet to return it later.
  if (monster.isDestroyed) return pool.release(node);
  if (!node) return log.warn(`怪物节点创建失败: monsterId=${row.id}`);
  acquirePooled(monster, NodeComponent).node = node;
  // Read after the wait, because the monster may have walked on since it spawned; the spawn
  // coordinates could be out of date.
  const { position } = acquirePooled(monster, TransformComponent);
  node.x = position.x;
  node.y = position.y;
  const body = monster.getComponent(ColliderComponent);
  if (body) node.ensureComponent(Box).setSize(body.width, body.height);
}

async function attachSkeleton(monster: Entity, row: MonsterRow): Promise<void> {
  const data = await SkeletonDataRegistry.instance.loadEnemy(row.model_id, `monsterId=${row.id}`);
  // Without this check a spine component would be attached to an entity that is already gone.
  // Unlike the node, the data needs no release here.
  if (monster.isDestroyed) return;
  if (!data) return log.warn(`怪物 Spine 加载失败: monsterId=${row.id}, model=${row.model_id}`);
  const spine = acquirePooled(monster, SpineAnimationComponent);
  spine.skeletonData = data;
  spine.currentAnimation = UnitAnimationName.Idle;
  spine.loop = true;
  spine.playId++;
}
