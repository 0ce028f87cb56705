import { MAX_ACTIVE_SKILLS, MAX_PASSIVE_SKILLS } from "#data";
import type { Sprite } from "#engine";
import { type Bind, call, fields, type NodeAttributes } from "#prefab";
import { SkillSlots } from "#screens/talent/SkillSlots";
import { Press } from "../Button";
import { KitSprite, Picture } from "../Picture";
import { Heading } from "../Window";

const slots = fields(SkillSlots);

interface SkillMedalProps extends NodeAttributes {
  size: number;
  /** Brass or steel. */
  ring?: "skill-active" | "skill-passive";
  icon?: Bind<Sprite>;
}

/** A ring around a skill's icon, which code loads. */
export function SkillMedal({ size, ring = "skill-active", icon, children, ...node }: SkillMedalProps) {
  return (
    <node width={size} height={size} {...node}>
      <Picture name="socket" of="ui:Talent/texture/socket" width={size} height={size} />
      <Picture name="icon" bindSprite={icon} width={size * 0.9} height={size * 0.9} />
      <KitSprite of={ring} name="ring" width={size} height={size} />
      {children}
    </node>
  );
}

interface SkillSlotRowProps extends Omit<NodeAttributes, "bind"> {
  width: number;
  bind: Bind<SkillSlots>;
}

const GROUP_GAP = 24;

/** The carried skills under their two headings, 132 high. */
export function SkillSlotRow({ width, bind, ...node }: SkillSlotRowProps) {
  const pitch = (width - GROUP_GAP) / (MAX_ACTIVE_SKILLS + MAX_PASSIVE_SKILLS);
  const group = (kind: "active" | "passive", title: string, first: number, count: number, left: number) => [
    <Heading x={left + 6} y={50} width={count * pitch - 12}>
      {title}
    </Heading>,
    Array.from({ length: count }, (_, at) => (
      <SkillMedal
        name={`${kind}Skill${at + 1}`}
        x={left + (at + 0.5) * pitch}
        y={-18}
        size={92}
        ring={`skill-${kind}`}
        icon={slots.icons[first + at]}
      >
        <Press click={call(slots.onClickSlot, String(first + at))} />
      </SkillMedal>
    )),
  ];
  return (
    <node width={width} height={132} {...node}>
      <SkillSlots bind={bind} />
      {group("active", "主动", 0, MAX_ACTIVE_SKILLS, -width / 2)}
      {group("passive", "被动", MAX_ACTIVE_SKILLS, MAX_PASSIVE_SKILLS, width / 2 - MAX_PASSIVE_SKILLS * pitch)}
    </node>
  );
}
