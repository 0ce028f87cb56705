/*
 * Lays out one level of the battle pass: the free track on the left, the paid one on the right,
 * and the level on a rail between them. Track builds both sides, each with a BattlePassTrack of
 * its own, and the row adds the notes that differ as children.
 */
import type { GameNode } from "#engine";
import { Claimed, colors, KitSprite, Picture, Rewards, Text } from "#kit";
import { type Bind, type Children, fields } from "#prefab";
import { BattlePassRewardItem, BattlePassTrack } from "#screens/activity/battlePass/rewards/BattlePassRewardItem";
import { TRACK_X } from "./layout";

const item = fields(BattlePassRewardItem);
const track = fields(BattlePassTrack);

const HEIGHT = 170;
/**
 * Leaves 6 units between the plates of neighbouring rows.
 */
const CELL = { width: 270, height: HEIGHT - 6 };
/** The line below the icons that tells the state. */
const STATE_Y = -52;

interface TrackProps {
  name: string;
  x: number;
  ground: string;
  bind: Bind<BattlePassTrack>;
  children: Children;
}

/**
 * The claim button and the notes passed as children share the line at STATE_Y, so two of them
 * active at once would overlap. The notes start inactive. The button is drawn at 220 by 80 and
 * scaled by .62, to about 136 by 50.
 */
const Track = ({ name, x, ground, bind, children }: TrackProps) => (
  <node name={name} x={x} {...CELL}>
    <BattlePassTrack bind={bind} />
    <Picture name="plate" of={ground} sliced {...CELL} />
    <KitSprite of="highlight" bind={track.glow} {...CELL} />
    <Rewards bind={track.rewardContent} y={22} iconScale={0.82} />
    <Picture bind={track.btnGet} of="resources:kit/btn-gold" sliced y={STATE_Y} width={220} height={80} scale={0.62}>
      <Text font="title" size={42} spacing={4} on="gold">
        领取
      </Text>
    </Picture>
    {children}
  </node>
);

/**
 * Half of the rail, with its brass fill as a child, so hiding the dark part hides the fill too.
 */
const Rail = ({ bind, fill, y }: { bind: Bind<GameNode>; fill: Bind<GameNode>; y: number }) => (
  <Picture bind={bind} of="resources:kit/plain" color={colors.ink} y={y} width={16} height={HEIGHT / 2}>
    <Picture name="bar" bind={fill} of="resources:kit/plain" color={colors.brass} width={8} height={HEIGHT / 2} />
  </Picture>
);

/**
 * The halves are 85 high and centred at 42.5 and -42.5, so they meet in the middle and reach both
 * edges of the row. The level plates come after them to cover the joint, and the number comes
 * last, on top.
 */
export default (
  <node width={640} height={HEIGHT}>
    <BattlePassRewardItem />
    <Track name="freeNode" x={-TRACK_X} ground="resources:kit/plate" bind={item.freeNode}>
      <node bind={item.lock} y={STATE_Y} active={false}>
        <Text size={22} color={colors.boneDim}>
          未解锁
        </Text>
      </node>
      <Claimed bind={item.got} y={STATE_Y} size={24} active={false} />
    </Track>
    <Track name="payNode" x={TRACK_X} ground="texture/luxury" bind={item.payNode}>
      <node bind={item.lockTip} y={STATE_Y} active={false}>
        <Text bind={item.tip} width={250} height={30} size={22} color={colors.brassLight}>
          累计观看5个广告后解锁
        </Text>
      </node>
    </Track>
    <node name="lvAndBar">
      <Rail bind={item.bar1} fill={item.fills[0]} y={HEIGHT / 4} />
      <Rail bind={item.bar2} fill={item.fills[1]} y={-HEIGHT / 4} />
      <Picture bind={item.lvBg1} of="texture/levelAhead" />
      <Picture bind={item.lvBg2} of="texture/levelCurrent" />
      <Picture bind={item.lvBg3} of="texture/levelPassed" />
      <Text bind={item.lv} font="count" size={34} on="scenery">
        1
      </Text>
    </node>
  </node>
);
