/*
 * Lays out the HUD at the top of a battle: a shade at the back, then the boss bar, the wave
 * display and the arena display. The boss bar and the arena start inactive, the waves active.
 * Waves and arena put their titles on the same spot, so showing both at once would print one over
 * the other.
 */
import { HudTopAnchor } from "#battle/stage";
import { Layer, Mask } from "#engine";
import { Bar, colors, KitSprite, Picture, Rich, Text } from "#kit";

/**
 * The two counters on the left straddle this line by 16, at 1248 and 1216.
 */
const TITLE_Y = 1232;
/**
 * Centre of the wave strip, from which the arrow and the arena clock are also placed: 1082 and
 * 1154.
 */
const STRIP_Y = 1140;
/**
 * The notches derive from this width: 560 / 4 puts them at -140, 0 and 140, the quarters of the
 * bar, and they follow if the width changes.
 */
const BOSS_BAR = { x: 36, width: 560, height: 40 };

/**
 * The bar's left end is at 36 - 280 = -244 and the portrait reaches to -238, so the portrait,
 * drawn later, covers the seam. Moving one means moving the other.
 */
function BossBar() {
  return (
    <node name="bossBarNode" y={1004} active={false}>
      <Bar name="bar" of="foe" progress={1} {...BOSS_BAR}>
        {[-1, 0, 1].map((at) => (
          <Picture
            name="notch"
            of="resources:kit/plain"
            x={(at * BOSS_BAR.width) / 4}
            width={3}
            height={30}
            color={colors.ink}
            opacity={150}
          />
        ))}
      </Bar>
      <KitSprite name="portrait" of="medal" x={-286} y={12} width={96} height={96}>
        <Picture name="icon" of="battle:ui/boss" />
        <KitSprite name="ring" of="skill-active" width={104} height={104} />
      </KitSprite>
      <Text name="name" x={-226} y={42} align="left" font="title" size={30} on="scenery" />
    </node>
  );
}

/**
 * The line starts with no width and is anchored at its left end, so widening it extends it to the
 * right from -260, where the arrow also starts. The arrow stands outside the masked view, so the
 * mask cannot cut it.
 */
function Waves() {
  return (
    <node name="wavesNode">
      <Text name="classLabel" y={TITLE_Y} font="title" size={40} spacing={4} color={colors.brassLight} on="scenery" />
      <Rich name="enterTimesLabel" x={-344} y={TITLE_Y + 16} align="left" size={22} bold />
      <Rich name="chaseKillLabel" x={-344} y={TITLE_Y - 16} align="left" size={22} bold />
      <node name="view" y={STRIP_Y} width={660} height={130}>
        <Mask />
        <node name="content" width={720} height={130}>
          <node name="item" active={false}>
            <Picture name="icon" of="common:icon/waveBarIcon/minion" width={76} height={76} />
            <node name="cleared" active={false}>
              <KitSprite name="veil" of="medal" width={76} height={76} opacity={140} />
              <Picture name="check" of="battle:ui/cleared" x={24} y={-24} />
            </node>
          </node>
          <Picture
            name="line"
            of="resources:kit/plain"
            x={-260}
            anchorX={0}
            width={0}
            height={4}
            color={colors.brass}
          />
        </node>
      </node>
      <Picture name="arrow" of="battle:ui/arrow" x={-260} y={STRIP_Y - 58} />
      <KitSprite name="target" of="medal" x={308} y={TITLE_Y} width={72} height={72}>
        <Picture name="icon" of="battle:ui/target" width={52} height={52} />
      </KitSprite>
    </node>
  );
}

/**
 * The plate comes before the time that shares its centre, or it would cover the digits.
 */
function Arena() {
  return (
    <node name="arenaNode" active={false}>
      <Text name="arenaName" y={TITLE_Y} font="title" size={40} spacing={4} color={colors.brassLight} on="scenery" />
      <KitSprite name="clock" of="plate" y={STRIP_Y + 14} width={168} height={68} />
      <Text name="endTime" y={STRIP_Y + 14} font="count" size={48}>
        1:00
      </Text>
      <Text name="downTime" y={960} font="count" size={200} color={colors.emberLight} on="scenery" />
    </node>
  );
}

/** The HUD of a battle. Code keeps its x at the camera's. */
export default (
  <node layer={Layer.Battle}>
    <HudTopAnchor />
    <Picture name="shade" of="battle:ui/shade" y={1460} anchorY={1} width={724} height={520} />
    <BossBar />
    <Waves />
    <Arena />
  </node>
);
