import { LoadoutAction, MAX_ACTIVE_SKILLS, MAX_PASSIVE_SKILLS, type SkillRow, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { getSkillGroupId, isActiveSkill, type Loadout, readLoadout } from "../skills";
import { getTalentLv } from "../talentState";

/** The skills that the player's talents grant, and those of them that the hero carries. */
export class TalentEquipModel extends ModelBase {
  loadout: Loadout = { activeEquipList: [], passiveEquipList: [] };
  /** The best unlocked level of each group, in the order of the groups. */
  bestSkills: SkillRow[] = [];

  async refreshAll(): Promise<void> {
    const tables = Context.requireService(TableReaderService);
    const [talents, skills, loadout] = await Promise.all([
      tables.read("base_talent"),
      tables.readById("base_skill"),
      readLoadout(),
    ]);
    const unlocked = talents.filter(({ id }) => getTalentLv(id) > 0).flatMap(({ skill_id }) => skills[skill_id] ?? []);
    unlocked.sort((a, b) => getSkillGroupId(a) - getSkillGroupId(b) || a.lv - b.lv || a.id - b.id);
    this.bestSkills = [...new Map(unlocked.map((skill) => [getSkillGroupId(skill), skill])).values()];
    this.loadout = loadout;
  }

  /** Any level of the skill counts. */
  isCarried(skill: SkillRow): boolean {
    const { activeEquipList, passiveEquipList } = this.loadout;
    return [...activeEquipList, ...passiveEquipList].some((held) => getSkillGroupId(held) === getSkillGroupId(skill));
  }

  equipOrTakeOffSkill(skill: SkillRow, type: LoadoutAction): void {
    if (type === LoadoutAction.Load && !this.canEquipSkill(skill)) return;
    NetUtil.send(c2s_proto_id.c2s_equip_talent_skill, { skill_id: skill.id, type });
  }

  /** When the answer is false, the player has been told why. */
  private canEquipSkill(skill: SkillRow): boolean {
    const { activeEquipList, passiveEquipList } = this.loadout;
    const isActive = isActiveSkill(skill);
    const hasRoom = isActive
      ? activeEquipList.length < MAX_ACTIVE_SKILLS
      : passiveEquipList.length < MAX_PASSIVE_SKILLS;
    if (!hasRoom) this.showToast(isActive ? "主动技能槽已满" : "被动技能槽已满");
    return hasRoom;
  }
}
