/*
 * Lays out the ranking popup: a window with two tabs, a column header, a scrolling list, and a
 * plate at the foot with the player's own rank and reward chest. RankUIView is mounted on the root
 * node; the bind props tie labels and nodes to its fields, and the click, change and close props
 * send input back to its methods. The rows come from the rankItem cell, whose columns have to line
 * up with the header set here.
 */
import type { Label } from "#engine";
import { RedDotType, ViewType } from "#framework";
import { colors, KitSprite, List, Picture, PopIn, Press, Text, TopTabs, Window } from "#kit";
import { type Bind, fields } from "#prefab";
import { RankUIView } from "#screens/social/rank/RankUIView";

const view = fields(RankUIView);

/**
 * Both tabs report to view.onTabChanged. Each has its own red dot type, so a reward waiting on one
 * ranking marks that tab alone.
 */
const TABS = [
  { name: "toggle1", text: "关卡榜", badge: [RedDotType.RankReward_1] },
  { name: "toggle2", text: "战力榜", badge: [RedDotType.RankReward_2] },
];

/**
 * Spread before the other props of a Text, so a caption can still override the size or color.
 */
const hint = { size: 22, color: colors.boneDim };

interface OwnValueProps {
  y: number;
  title: Bind<Label>;
  value: Bind<Label>;
  children: string;
}

/**
 * The caption is right-aligned and ends at x 6, the value is left-aligned and starts at x 8. The
 * pair therefore meets at a fixed seam and neither text pushes the other when its length changes.
 */
function OwnValue({ y, title, value, children }: OwnValueProps) {
  return (
    <>
      <Text bind={title} x={6} y={y} align="right" color={colors.boneDim}>
        {children}
      </Text>
      <Text bind={value} x={8} y={y} width={168} height={36} align="left" font="count" size={30} />
    </>
  );
}

/**
 * The header's x values -268, -216, 66 and 222 are repeated by hand in rankItem, so move a column
 * in both places. The open chest starts inactive over the closed one, and a single Press on their
 * parent takes the tap in either state.
 */
export default (
  <node fill>
    <RankUIView type={ViewType.POPUP} />
    <PopIn />
    <Window width={696} height={1100} title="排行榜" close={view.close} />
    <TopTabs tabs={TABS} bind={view.tab} change={view.onTabChanged} y={428} width={612} />
    <KitSprite of="well" name="well" y={24} width={648} height={700} />
    <node name="titleNode" y={348}>
      <Text {...hint} x={-268}>
        名次
      </Text>
      <Text {...hint} x={-216} align="left">
        玩家
      </Text>
      <Text {...hint} bind={view.title3} x={66}>
        闯关次数
      </Text>
      <Text {...hint} bind={view.title4} x={222}>
        通过关卡
      </Text>
    </node>
    <List bind={view.scrollView} cell="ui:Rank/rankItem" y={2} width={640} height={644} />
    <KitSprite of="plate" name="own" y={-398} width={644} height={124}>
      <Text x={-224} y={26} color={colors.boneDim}>
        我的排名：
      </Text>
      <Text
        bind={view.myRank}
        x={-230}
        y={-18}
        width={140}
        height={52}
        font="count"
        size={46}
        color={colors.brassLight}
      />
      <OwnValue y={22} title={view.myTitle3} value={view.myValue3}>
        闯关次数：
      </OwnValue>
      <OwnValue y={-22} title={view.myTitle4} value={view.myValue4}>
        通过关卡：
      </OwnValue>
      <node name="chest" x={248} width={116} height={108}>
        <Press click={view.onClickGet} />
        <Picture bind={view.cant} of="texture/chest" />
        <node bind={view.canGet} active={false}>
          <KitSprite of="highlight" name="glow" width={116} height={108} />
          <Picture name="open" of="texture/chestOpen" />
          <KitSprite of="dot" name="dot" x={50} y={46} />
        </node>
      </node>
    </KitSprite>
    <Text {...hint} x={-300} y={-494} align="left">
      数据每小时刷新一次
    </Text>
    <Text {...hint} x={300} y={-494} align="right">
      每日0点结算
    </Text>
  </node>
);
