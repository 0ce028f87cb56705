import { SkillConfigManager } from "#battle/combat";
import { ECSManager } from "#battle/driver";
import {
  CastStateComponent,
  PassiveSkillStateComponent,
  SkillBookComponent,
  type SkillData,
  SkillTrigger,
} from "#battle/world";
import type { Entity } from "#ecs";
import { EventTrigger, GameEvent, GameUtil, ModelBase, Observable } from "#framework";

const ACTIVE_SLOT_COUNT = 2;
const PASSIVE_SLOT_COUNT = 4;

/** What one slot shows. */
export class SkillSlotData {
  /** Null for an empty slot. */
  skill: SkillData | null = null;
  label = "";
  /** The part of the cooldown that is still to run. */
  cooldownProgress = 0;
  /** True for the one frame in which the counter of a passive skill is seen back at zero. */
  triggerPassiveAnimation = false;
  /** The counter as it was last shown. */
  counter = 0;
}

export interface SkillBarSnapshot {
  readonly activeSlots: readonly SkillSlotData[];
  readonly passiveSlots: readonly SkillSlotData[];
}

/** The local hero's skills with their cooldowns and counters, read from the battle world. */
export class PlayCtrlModel extends ModelBase {
  /** Notifies every frame. The records are rewritten in place, so that a frame allocates nothing. */
  readonly skillSnapshot = new Observable(snapshotOf([]));
  private binding: "none" | "loading" | "bound" = "none";

  refreshRuntimeState(): void {
    const player = ECSManager.instance?.scene?.playerEntity ?? null;
    if (this.binding === "none") this.readSkillBook(player);
    const { activeSlots, passiveSlots } = this.skillSnapshot.value;
    for (let i = 0; i < activeSlots.length; i++) readActive(activeSlots[i], player);
    for (let i = 0; i < passiveSlots.length; i++) readPassive(passiveSlots[i], player);
    this.skillSnapshot.notify();
  }

  /** The battle decides whether the skill can be cast now. */
  castActiveSkill(index: number): void {
    const skill = this.skillSnapshot.value.activeSlots[index]?.skill;
    if (skill) EventTrigger.dispatch(GameEvent.OnPlayerOp, "local", { type: "active_skill", skillId: skill.id });
  }

  private readSkillBook(player: Entity | null): void {
    // The book is still empty while the hero is being assembled.
    const skillIds = player?.getComponent(SkillBookComponent)?.skillIds;
    if (skillIds && skillIds.length > 0) void this.refreshSkillButtons(skillIds);
  }

  private async refreshSkillButtons(skillIds: readonly number[]): Promise<void> {
    this.binding = "loading";
    const rows = await Promise.all(skillIds.map((id) => SkillConfigManager.instance.getSkillData(id)));
    const skills = rows.filter((skill) => skill !== null);
    this.binding = skills.length > 0 ? "bound" : "none";
    this.skillSnapshot.value = snapshotOf(skills);
  }
}

function snapshotOf(skills: readonly SkillData[]): SkillBarSnapshot {
  const slots = (count: number, filling: readonly SkillData[]) =>
    Array.from({ length: count }, (_, index) => Object.assign(new SkillSlotData(), { skill: filling[index] ?? null }));
  const actives = skills.filter(({ triggerType }) => triggerType === SkillTrigger.Active);
  const passives = skills.filter((skill) => skill.triggerType !== SkillTrigger.Basic && !actives.includes(skill));
  return { activeSlots: slots(ACTIVE_SLOT_COUNT, actives), passiveSlots: slots(PASSIVE_SLOT_COUNT, passives) };
}

function readActive(slot: SkillSlotData, player: Entity | null): void {
  const { skill } = slot;
  if (skill) showCooldown(slot, skill, player?.getComponent(CastStateComponent)?.skillCooldowns.get(skill.id) ?? 0);
}

function readPassive(slot: SkillSlotData, player: Entity | null): void {
  const { skill } = slot;
  if (skill?.triggerType !== SkillTrigger.AttackCount && skill?.triggerType !== SkillTrigger.HurtCount) return;
  const state = player?.getComponent(PassiveSkillStateComponent);
  const secondsLeft = state?.getCooldownLeft(skill.id) ?? 0;
  showCooldown(slot, skill, secondsLeft);
  slot.triggerPassiveAnimation = false;
  if (secondsLeft > 0) return;
  const counter = state?.counters.get(skill.id) ?? 0;
  slot.triggerPassiveAnimation = slot.counter > 0 && counter === 0;
  slot.counter = counter;
  slot.label = String(counter);
}

function showCooldown(slot: SkillSlotData, { cooldown }: SkillData, secondsLeft: number): void {
  slot.cooldownProgress = cooldown > 0 ? GameUtil.clamp(secondsLeft / cooldown, 0, 1) : 0;
  slot.label = secondsLeft > 0 ? String(Math.ceil(secondsLeft)) : "";
}
