/**
 * One type for each row of the configuration tables, shared by the client, the
 * local server and the generator. Nothing here exists at run time.
 */
import type * as activities from "./activities";
import type * as battle from "./battle";
import type * as gems from "./gems";
import type * as hero from "./hero";
import type * as items from "./items";
import type * as rules from "./rules";
import type * as runes from "./runes";

export type * from "./activities";
export type * from "./battle";
export type * from "./gems";
export type * from "./hero";
export type * from "./items";
export type * from "./rules";
export type * from "./runes";
export type * from "./shared";

/** The row type of every table. */
export interface TableRows {
  base_ad_box_reward: activities.AdBoxRewardRow;
  base_arena_area: battle.ArenaAreaRow;
  base_arena_settle: battle.ArenaSettleRow;
  base_battle_pass: activities.BattlePassRow;
  base_battle_pass_task: activities.BattlePassTaskRow;
  base_class: battle.StageRow;
  base_const: rules.ConstRow;
  base_drop: battle.DropRow;
  base_dungeon: battle.DungeonRow;
  base_equip: items.EquipRow;
  base_equip_appearance: items.AppearanceRow;
  base_equip_appearance_suit: items.AppearanceSuitRow;
  base_equip_quality: items.EquipQualityRow;
  base_func_open: rules.FuncOpenRow;
  base_gem: gems.GemRow;
  base_gem_inlay_effect: gems.GemInlayEffectRow;
  base_gem_inlay_pos: gems.GemInlayPosRow;
  base_gem_pool: gems.GemPoolRow;
  base_gem_pool_lv: gems.GemPoolLevelRow;
  base_gem_shop: gems.GemShopRow;
  base_guide: rules.GuideRow;
  base_hero: hero.HeroRow;
  base_hero_lv_up: hero.HeroLevelUpRow;
  base_hero_sacrifice_up: hero.HeroSacrificeUpRow;
  base_item: items.ItemRow;
  base_magic_attr: battle.AttributeRow;
  base_mail: activities.MailRow;
  base_mine_rank_reward: activities.MineRankRewardRow;
  base_monster: battle.MonsterRow;
  base_numeric_loop: battle.NumericLoopRow;
  base_privilege: activities.PrivilegeRow;
  base_relics: hero.RelicRow;
  base_resource: items.ResourceRow;
  base_rune: runes.RuneRow;
  base_rune_bond: runes.RuneBondRow;
  base_rune_rare_entry: runes.RuneRareEntryRow;
  base_rune_slot: runes.RuneSlotRow;
  base_rune_slot_strengthen: runes.RuneSlotStrengthenRow;
  base_rune_special_entry: runes.RuneSpecialEntryRow;
  base_server_error_code: rules.ServerErrorCodeRow;
  base_seven_day_sign: activities.SevenDaySignRow;
  base_skill: battle.SkillRow;
  base_skill_buff: battle.SkillBuffRow;
  base_sys_ad_times: activities.SysAdTimesRow;
  base_talent: hero.TalentRow;
  base_waves: battle.WaveRow;
  base_welfare: activities.WelfareRow;
  base_wing: hero.WingRow;
}

export type TableName = keyof TableRows;
