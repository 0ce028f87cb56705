/*
 * Lays out the skill bar at the foot of the battle screen: four passive slots on the upper edge of
 * the deck and two active ones below them. Both kinds come from one Slot function, and whether a
 * click handler is passed decides which kind it builds. Taps on active skills go to the view,
 * while icon, cooldown and label belong to the SkillSlot in each slot.
 */
import { Sprite } from "#engine";
import { QoWidget } from "#framework";
import { colors, Entry, KitSprite, Picture, Press, Text } from "#kit";
import { type Bind, fields, type Method, picture } from "#prefab";
import { PlayCtrlView } from "#screens/battle/skillBar/PlayCtrlView";
import { SkillSlot } from "#screens/battle/skillBar/SkillSlot";

const view = fields(PlayCtrlView);
const slot = fields(SkillSlot);

const DECK = 340;
/** The deck goes on below the safe area. */
const BELOW = 120;
/**
 * With a gap of 248 the two slots stand at -124 and 124, 76 apart from rim to rim.
 */
const ACTIVE = { size: 172, y: 178, gap: 248, label: { size: 60 } };
/** A counter is always there, so it stands on the rim and leaves the icon free. */
const PASSIVE = { size: 100, y: DECK + 2, gap: 140, label: { size: 34, x: 38, y: -38 } };

interface SlotProps {
  name: string;
  x: number;
  bind: Bind<SkillSlot>;
  /** Only active skills answer a tap. */
  click?: Method;
}

/**
 * Without a click handler a slot takes the small passive size and ring, and gets neither a Press
 * nor a flash. The layers run from back to front: the empty plate shows until an icon covers it,
 * the cooldown darkens the icon, and ring, flash and label stay above the shade.
 */
function Slot({ name, x, bind, click }: SlotProps) {
  const { size, y, label } = click ? ACTIVE : PASSIVE;
  // Icon, empty plate and cooldown share this size to cover one another exactly, inside the ring:
  // 84 in a passive slot of 100.
  const inner = { width: size * 0.84, height: size * 0.84 };
  return (
    <node name={name} x={x} y={y} width={size} height={size}>
      <SkillSlot bind={bind} />
      {click && <Press click={click} />}
      <Picture name="empty" of="texture/emptySlot" {...inner} />
      <Picture name="icon" bindSprite={slot.icon} {...inner} />
      <node name="coolMask" active={false} {...inner}>
        <Sprite
          frame={picture("texture/cooldown")}
          mode="filled"
          fillKind="radial"
          fillStart={0.25}
          bind={slot.coolMask}
        />
      </node>
      <KitSprite name="ring" of={click ? "skill-active" : "skill-passive"} width={size} height={size} />
      {click && <Picture bind={slot.flash} of="texture/ready" width={size} height={size} opacity={0} />}
      <Text name="label" bind={slot.label} font="count" on="scenery" {...label} />
    </node>
  );
}

/**
 * Stands at the left margin, clear of the first passive slot, which begins at -210 - 50 = -260.
 */
function SideTitle({ y, children }: { y: number; children: string }) {
  return (
    <Text x={-312} y={y} font="title" size={26} color={colors.brass}>
      {children}
    </Text>
  );
}

/**
 * The deck starts 120 below the node and is 460 high, so its upper edge still comes out at 340.
 * The passive title is set 36 lower than its slots, which straddle that edge, so that it lies
 * wholly on the deck.
 */
export default (
  <node fill>
    <PlayCtrlView />
    <node name="BottomNode" width={720} height={DECK} anchorY={0}>
      <QoWidget alignLeft alignRight alignBottom isBottomSafeAreaAdapter />
      <Picture name="deck" of="texture/deck" sliced y={-BELOW} width={720} height={DECK + BELOW} anchorY={0} />
      <SideTitle y={PASSIVE.y - 36}>被动</SideTitle>
      {[0, 1, 2, 3].map((at) => (
        <Slot name={`passiveSkill${at + 1}`} x={(at - 1.5) * PASSIVE.gap} bind={view.passiveSlots[at]} />
      ))}
      <SideTitle y={ACTIVE.y}>主动</SideTitle>
      <Slot name="activeSkill1" x={-ACTIVE.gap / 2} bind={view.activeSlots[0]} click={view.onSkillBtn1} />
      <Slot name="activeSkill2" x={ACTIVE.gap / 2} bind={view.activeSlots[1]} click={view.onSkillBtn2} />
      <Text name="hint" y={48} color={colors.boneDim}>
        点击技能图标使用技能
      </Text>
      <Entry
        bind={view.btnTapTapShare}
        x={296}
        y={ACTIVE.y}
        icon="common:icon/sign/share"
        click={view.onClickTapTapShare}
      >
        分享
      </Entry>
    </node>
  </node>
);
