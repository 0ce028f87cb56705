import type { AttributePair, RewardPair, Span } from "./shared";

/** What every fought place has: a backdrop and its waves in order. */
interface BattleGround {
  id: number;
  name?: string;
  map_res: string;
  waves_ids: number[];
  boss_waves: number[];
}

/** `base_class`: a main stage. */
export interface StageRow extends BattleGround {
  /** Claimed once the stage is passed. */
  pass_reward?: RewardPair[];
  /** Offered after the last wave. */
  chase_monster_id?: number;
}

/** `base_dungeon`: a level of the treasure dungeon (`type` 1) or a layer of the abyss dungeon (`type` 2). */
export interface DungeonRow extends BattleGround {
  type: number;
  layer?: number;
  tab_bg: string;
  des_bg?: string;
  /** Objects from reward id to amount. */
  reward?: Record<string, number>[];
  /** Rich text on the layer. */
  level_tip?: string;
  drop_tip?: string;
  rune_lv?: Span;
  /** Quality and weight of the rune fragments that drop. */
  rune_weight?: [quality: number, weight: number][];
}

/** `base_waves`: `count[i]` copies of `monster_id[i]`, from the right (0) or the left (1). */
export interface WaveRow {
  id: number;
  monster_id: number[];
  count: number[];
  route: number[];
  icon: string;
}

/** `base_monster` */
export interface MonsterRow {
  id: number;
  name: string;
  /** 0 ordinary, 1 boss, 2 elite, 3 minion. */
  type: number;
  model_id?: string;
  model_size: [width: number, height: number];
  init_attr: AttributePair[];
  skills: number[];
  /** Growth of the attack with every blow, in ten-thousandths. */
  monster_atk_add?: [start: number, perAttack: number, most: number];
  /** Number of adverts seen, and by how much its blows are weakened above it. */
  damage_reduc?: [adverts: number, reduction: number][];
  /** At death. */
  sound1?: string;
  /** At the first event of the death clip. */
  sound2?: string;
  exp: number;
  drop_id: number;
}

/** `base_drop`: what a killed monster may leave. */
export interface DropRow {
  id: number;
  reward?: [id: number, least: number, most: number, chance: number][];
  equip_chance: number;
  quality_weight: [quality: number, weight: number][];
}

/** `base_numeric_loop`: how endless numbers fall back on rows. Only the stages' row has attribute lists. */
export interface NumericLoopRow {
  id: number;
  loop_start_id: number;
  loop_id_range: number[];
  monst_base_attr?: AttributePair[];
  monst_grow_attr?: AttributePair[];
  e_monst_base_attr?: AttributePair[];
  e_monst_grow_attr?: AttributePair[];
  b_base_attr?: AttributePair[];
  b_monst_grow_attr?: AttributePair[];
}

/** A record of `effect_data`: which keys it has depends on its `type`. */
export interface SkillEffectRecord {
  type: string;
  [key: string]: unknown;
}

/** A record of `buff_data`. */
export interface SkillBuffRecord {
  /** Row of `base_skill_buff`. */
  id: number;
  duration?: number;
  chance?: number;
  target?: string;
  interval?: number;
  value?: number;
}

/** `base_skill`: one level of a skill. */
export interface SkillRow {
  id: number;
  /** The skill group. */
  skill_id: number;
  lv: number;
  name: string;
  desc: string;
  icon: string;
  is_active_skill: number;
  /** 0 basic attack, 1 active, 2 after N own hits, 3 after N hits taken, 4 on every hit, 5 once and for good. */
  trigger_type: number;
  trigger_param?: number;
  cd?: number;
  cast_range: number;
  action_name?: string | string[];
  effect?: string;
  /** 1 at the caster, else at the target. */
  effect_spwan?: number;
  sound?: string;
  hit_stop_args?: [scale: number, milliseconds: number];
  effect_data: SkillEffectRecord[];
  buff_data?: SkillBuffRecord[];
}

/** `base_skill_buff` */
export interface SkillBuffRow {
  id: number;
  /** 0 good, 1 harmful. */
  buff_kind: number;
  buff_type: number;
  attr?: number;
  desc: string;
  effect?: string;
  icon?: string;
  /** 0 centre, 1 head, 2 foot, 3 left, 4 right. */
  pos?: number;
}

/** `base_magic_attr` */
export interface AttributeRow {
  id: number;
  name: string;
  /** 0 plain number, 1 ten-thousandths. */
  type: number;
  show: number;
  sort: number;
  icon?: string;
  /** Plain attributes that this share raises. */
  target_ids?: number[];
  threshold?: number;
  rune_special_id?: number;
}

/** `base_arena_area` */
export interface ArenaAreaRow {
  id: number;
  name: string;
  tip: string;
  map_res: string;
  time_limit: number;
  /** Until which second both sides lose which share of the hero's defence each second. */
  def_down: [endSecond: number, share: number][];
  advance_id: number;
  advance_rank: number;
  eliminate_id: number;
  eliminate_rank: number;
  num: number;
  robot_num: number;
  success_reward: RewardPair[];
  fail_reward: RewardPair[];
}

/** `base_arena_settle`: the rewards of a rank band. */
export interface ArenaSettleRow {
  id: number;
  area_id: number;
  /** 1 daily, 2 twice a week. */
  settle_type: number;
  rank: Span;
  reward: RewardPair[];
}
