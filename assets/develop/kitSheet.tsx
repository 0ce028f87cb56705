/*
 * Lays out one screen of 720 by 1280 that shows the kit in sections from top to bottom: type
 * sizes, buttons, tabs with switches and bars, qualities, and emblems. Live components stand
 * beside still copies of their pressed or disabled looks, which are put together from a bare skin
 * and a text. Positions count from the centre, so x runs from -360 to 360, and they are set by
 * hand: a new piece needs a free spot of its own. The rows of qualities and places are computed
 * from their lists instead.
 */
import { type Color, Sprite } from "#engine";
import {
  type Backdrop,
  Bar,
  colors,
  Entry,
  GoldButton,
  Heading,
  KitSprite,
  type KitSpriteName,
  MainButton,
  Picture,
  piece,
  qualityColors,
  SideButton,
  StartButton,
  Switch,
  Text,
  TopTabs,
  Window,
} from "#kit";

/** Every piece of the kit in every state, to look at. */
const QUALITIES = ["灰", "绿", "蓝", "紫", "黄", "红", "彩", "暗金"];
/**
 * Each of these is stretched or shrunk to 88 by 88 in the sheet, whatever its own size, so that
 * they can be compared in one row.
 */
const PLACES: KitSpriteName[] = ["slot", "medal", "skill-active", "skill-passive", "avatar"];

/**
 * A still copy has no click handler and doesn't react; everything that tells one state from
 * another comes in through these props.
 */
interface StateProps {
  /**
   * The part of the piece's name after btn-, so side-down shows the piece btn-side-down.
   */
  skin: string;
  x: number;
  y: number;
  /**
   * Set apart from the skin, because the name of a skin doesn't tell the backdrop: main-down goes
   * with ember, side-down with steel, off with plate. Choose the one that matches, or the caption
   * is styled for another ground.
   */
  on: Backdrop;
  /**
   * Left out for the pressed looks, which pass undefined on to the text; the disabled look sets
   * steel.
   */
  color?: Color;
  /**
   * One plain string, since it goes straight into a single text.
   */
  children: string;
}

/** How a button looks in a state that only a finger or code brings about. */
const State = ({ skin, x, y, on, color, children }: StateProps) => (
  <node x={x} y={y} width={156} height={88}>
    <Sprite frame={piece(`btn-${skin}`)} mode="sliced" />
    <Text y={-3} font="title" size={32} spacing={2} on={on} color={color}>
      {children}
    </Text>
  </node>
);

/**
 * The start buttons are scaled by 0.82, which brings the pressed copy from 420 down to about 344,
 * so that two fit side by side. Quality cells stand 88 apart, from -308 to 308 for eight of them;
 * a ninth would land at 396, off the screen. The quality number is the index plus 1, for the piece
 * as for the colour, and the cast to 1 only satisfies the type checker. Places stand 96 apart,
 * from -300 to 84; a sixth would land at 180, on top of the arrow at 172.
 */
export default (
  <node width={720} height={1280}>
    <Picture name="ground" of="resources:kit/plain" width={720} height={1280} color={colors.night8} />

    <Heading x={-344} y={600} width={688}>
      字级
    </Heading>
    <Text x={-340} y={548} align="left" font="title" size={56}>
      标题
    </Text>
    <Text x={-340} y={484} align="left" font="title" size={44}>
      开始战斗
    </Text>
    <Text x={-340} y={434} align="left" size={30} bold>
      页签与名称
    </Text>
    <Text x={-340} y={392} align="left" color={colors.boneDim}>
      说明文字与列表内容
    </Text>
    <Text x={-340} y={346} align="left" font="count" size={34} color={colors.brassLight}>
      128.6万
    </Text>
    <node x={170} y={430}>
      <Window width={340} height={200} title="标题牌" titleWidth={280} />
      <KitSprite of="plate" x={-78} y={-30} width={140} height={100} />
      <KitSprite of="well" x={78} y={-30} width={140} height={100} />
    </node>

    <Heading x={-344} y={300} width={688}>
      按钮
    </Heading>
    <MainButton x={-268} y={240} width={156}>
      确认
    </MainButton>
    <State x={-92} y={240} skin="main-down" on="ember">
      按下
    </State>
    <SideButton x={84} y={240} width={156}>
      取消
    </SideButton>
    <State x={260} y={240} skin="side-down" on="steel">
      按下
    </State>
    <GoldButton x={-268} y={144} width={156}>
      领取
    </GoldButton>
    <State x={-92} y={144} skin="gold-down" on="gold">
      按下
    </State>
    <State x={84} y={144} skin="off" on="plate" color={colors.steel}>
      不可用
    </State>
    <MainButton x={260} y={144} width={156}>
      红点
    </MainButton>
    <KitSprite of="dot" x={334} y={184} />
    <StartButton x={-176} y={30} scale={0.82}>
      开始战斗
    </StartButton>
    <node x={176} y={30} scale={0.82} width={420} height={132}>
      <Sprite frame={piece("btn-start-down")} />
      <Text y={-1} font="title" size={50} spacing={6} on="ember">
        按下
      </Text>
    </node>

    <Heading x={-344} y={-56} width={688}>
      页签 · 开关 · 进度条
    </Heading>
    <TopTabs
      x={-214}
      y={-126}
      width={262}
      tabs={[
        { name: "one", text: "装备" },
        { name: "two", text: "圣物" },
      ]}
    />
    <Switch x={-18} y={-120} checked />
    <Switch x={96} y={-120} />
    <Bar x={206} y={-94} width={90} of="exp" progress={0.8} />
    <Bar x={302} y={-94} width={90} of="soul" progress={0.5} />
    <Bar x={206} y={-128} width={90} of="hp" progress={0.9} />
    <Bar x={302} y={-128} width={90} of="foe" progress={0.6} />
    <Bar x={254} y={-162} width={186} of="gold" progress={0.34}>
      <Text font="count" size={22} on="scenery">
        34/100
      </Text>
    </Bar>

    <Heading x={-344} y={-206} width={688}>
      品质一至八
    </Heading>
    {QUALITIES.map((name, at) => (
      <node x={-308 + at * 88} y={-276}>
        <KitSprite of={`quality-${(at + 1) as 1}`} scale={0.66} />
        <Text y={-58} size={22} bold color={qualityColors[at + 1]}>{`${at + 1} ${name}`}</Text>
      </node>
    ))}

    <Heading x={-344} y={-372} width={688}>
      徽记
    </Heading>
    {PLACES.map((name, at) => (
      <node x={-300 + at * 96} y={-438}>
        <KitSprite of={name} width={88} height={88} />
      </node>
    ))}
    <KitSprite of="up" x={172} y={-412} />
    <KitSprite of="down" x={220} y={-412} />
    <KitSprite of="worn" x={188} y={-460}>
      <Text size={22} bold on="gold">
        装备中
      </Text>
    </KitSprite>
    <KitSprite of="lock" x={256} y={-456} />
    <KitSprite of="emblem" x={312} y={-438} scale={0.5} />

    <Entry x={-290} y={-540} icon="resources:kit/emblem" badge={[]}>
      徽章
    </Entry>
    <prefab of="resources:Toast/RichToast" x={-50} y={-540} scale={0.8} />
    <KitSprite of="pill" x={250} y={-540} width={170}>
      <Text font="count" size={30}>
        3,280
      </Text>
    </KitSprite>
  </node>
);
