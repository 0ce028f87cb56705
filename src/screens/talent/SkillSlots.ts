import { MAX_ACTIVE_SKILLS, MAX_PASSIVE_SKILLS, type SkillRow } from "#data";
import { Component, registerComponent, Signal, type Sprite, type TouchInfo } from "#engine";
import { type Loadout, loadSkillIcon } from "./skills";

const padded = (skills: SkillRow[], length: number) => Array.from({ length }, (_, index) => skills.at(index));

/** The row of carried skills: the active slots, then the passive ones. */
export class SkillSlots extends Component {
  icons: Sprite[] = [];

  /** With the skill of the slot, if it holds one. */
  readonly tapped = new Signal<[skill: SkillRow | undefined]>();
  private skills: (SkillRow | undefined)[] = [];

  show({ activeEquipList, passiveEquipList }: Loadout): void {
    this.skills = [...padded(activeEquipList, MAX_ACTIVE_SKILLS), ...padded(passiveEquipList, MAX_PASSIVE_SKILLS)];
    for (const [slot, icon] of this.icons.entries()) loadSkillIcon(icon, this.skills[slot]?.icon);
  }

  onClickSlot(_touch: TouchInfo, slot: string): void {
    this.tapped.emit(this.skills[Number(slot)]);
  }
}

registerComponent("SkillSlots", SkillSlots, ["icons"]);
