import { BundleName, PlayerPrefService, type SkillRow, TableReaderService } from "#data";
import type { Sprite } from "#engine";
import { Context, loadPicture } from "#framework";

export const isActiveSkill = (skill: SkillRow): boolean => skill.is_active_skill === 1;

/** The levels of one skill are the rows of one group. */
export const getSkillGroupId = (skill: SkillRow): number => skill.skill_id || skill.id;

/** The skills that the hero carries into battle, in the server's order. */
export interface Loadout {
  activeEquipList: SkillRow[];
  passiveEquipList: SkillRow[];
}

export async function readLoadout(): Promise<Loadout> {
  const skills = await Context.requireService(TableReaderService).readById("base_skill");
  const ids = Context.requireService(PlayerPrefService).playerModel?.talentSkillList ?? [];
  const carried = ids.flatMap((id) => skills[id] ?? []);
  return {
    activeEquipList: carried.filter(isActiveSkill),
    passiveEquipList: carried.filter((skill) => !isActiveSkill(skill)),
  };
}

/** Skills and talents share their icons. Without one the sprite is cleared. */
export const loadSkillIcon = (sprite: Sprite, icon: string | undefined): Promise<void> =>
  loadPicture(sprite, BundleName.Common, icon && `icon/skill/${icon}`);
