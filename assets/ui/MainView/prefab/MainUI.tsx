/*
 * Lays out the lobby's frame: a header with portrait, level, name, power and diamonds, a tab bar
 * at the bottom, and between them an empty root for the page in view. Tab changes go to
 * MainUIView, which also holds the bound labels and the content root. Widgets tie header, root and
 * tab bar to the screen edges.
 */
import { TouchBlocker } from "#engine";
import { QoWidget } from "#framework";
import { Counter, colors, KitSprite, Picture, TabBar, Text } from "#kit";
import { fields } from "#prefab";
import { MainUIView } from "#screens/lobby/main/MainUIView";

const view = fields(MainUIView);

/**
 * The fight page repeats this height and that of the tab bar to reach behind both, so change them
 * there as well.
 */
const HEADER = 132;
const TABS = 140;

/**
 * The content root uses the same adapters as the header and the tab bar, so its insets shift along
 * with them and the page keeps touching both. The badge ids of the fight tab are those of all
 * badges on the fight page; a badge added there needs its id here too if the tab is to reflect it.
 * The touch cover is the last child, after the page and both bars.
 */
export default (
  <node fill>
    <MainUIView />
    <node bind={view.contentRoot}>
      <QoWidget
        alignLeft
        alignRight
        alignTop
        alignBottom
        isTopMenuButtonAdapter
        isBottomSafeAreaAdapter
        top={HEADER}
        bottom={TABS}
      />
    </node>
    <node name="TopNode" height={HEADER}>
      <QoWidget alignLeft alignRight alignTop isTopMenuButtonAdapter />
      <Picture name="portrait" of="texture/portrait" x={-292} />
      <KitSprite of="avatar" name="frame" x={-292} />
      <Picture name="level" of="texture/level" x={-292} y={-45} />
      <Text bind={view.lv} x={-292} y={-46} font="count" size={26} color={colors.brassLight}>
        0
      </Text>
      <Text bind={view.nickName} x={-226} y={28} width={282} height={42} align="left" size={30} bold on="scenery">
        玩家昵称
      </Text>
      <Picture name="power" of="common:icon/sign/power" x={-212} y={-18} width={36} height={36} />
      <Text
        bind={view.fightPower}
        x={-190}
        y={-18}
        align="left"
        font="count"
        size={34}
        color={colors.brassLight}
        on="scenery"
      >
        0
      </Text>
      <Counter
        name="diamonds"
        icon="common:icon/sign/diamond"
        bind={view.res2}
        add={{ name: "btnAddRes2", click: view.onClickAddRes2 }}
        x={166}
        y={16}
        width={176}
      />
    </node>
    <node name="BottomNode" height={TABS}>
      <QoWidget alignLeft alignRight alignBottom isBottomSafeAreaAdapter />
      <TabBar
        bind={view.tab}
        change={view.onTabChanged}
        first={2}
        tabs={[
          { name: "btnShop", text: "商城", icon: "common:icon/sign/shop", badge: [1000] },
          { name: "btnHero", text: "英雄", icon: "common:icon/sign/hero", badge: [2100, 2200, 2300, 9000] },
          {
            name: "btnFight",
            text: "战斗",
            icon: "common:icon/sign/fight",
            badge: [3001, 3002, 3003, 3004, 3005, 3006, 3007, 3105, 3200, 3300, 6000, 7000, 8000],
          },
          { name: "btnGem", text: "宝石", icon: "common:icon/sign/gem", badge: [4000] },
          { name: "btnTalent", text: "天赋", icon: "common:icon/sign/talent", badge: [5000] },
        ]}
      />
    </node>
    <node bind={view.touchCover} fill>
      <TouchBlocker />
    </node>
  </node>
);
