import {
  Bar,
  CloseButton,
  Entry,
  KitSprite,
  List,
  MainButton,
  Scroll,
  StartButton,
  Switch,
  TabBar,
  Text,
  TopTabs,
  Window,
} from "#kit";

/** The larger pieces together, as on a screen. */
export default (
  <node width={720} height={1280}>
    <Entry x={-302} y={480} icon="common:icon/item/item_110003">
      转盘
    </Entry>
    <Entry x={302} y={480} icon="common:icon/res/res_2">
      钻石
    </Entry>
    <node x={302} y={480}>
      <prefab of="common:prefab/redDot" x={36} y={36} />
    </node>
    <Bar width={300} y={500} of="exp" progress={0.82}>
      <Text font="count" size={22} on="scenery">
        82%
      </Text>
    </Bar>
    <Switch y={440} checked />
    <TopTabs
      y={340}
      tabs={[
        { name: "one", text: "装备" },
        { name: "two", text: "圣物" },
        { name: "three", text: "符文" },
      ]}
    />
    <Window y={-20} height={560} title="邮件" />
    <CloseButton x={306} y={236} />
    <Scroll y={-30} width={600} height={380}>
      {["一", "二", "三", "四", "五"].map((number) => (
        <KitSprite of="plate" width={600} height={100}>
          <Text bold>{`第${number}行`}</Text>
        </KitSprite>
      ))}
    </Scroll>
    <List name="list" cell="common:prefab/rewardItem" width={600} height={40} y={-250} />
    <MainButton y={-300} width={280} height={104}>
      确认
    </MainButton>
    <StartButton y={-430}>开始战斗</StartButton>
    <TabBar
      y={-570}
      first={2}
      tabs={[
        { name: "a", text: "商城", icon: "common:icon/item/box_1" },
        { name: "b", text: "英雄", icon: "common:icon/equip/equip_2_5" },
        { name: "c", text: "战斗", icon: "common:icon/equip/equip_1_3" },
        { name: "d", text: "宝石", icon: "common:icon/gem/gem_5_2" },
        { name: "e", text: "天赋", icon: "common:icon/skill/skill_1004" },
      ]}
    />
  </node>
);
