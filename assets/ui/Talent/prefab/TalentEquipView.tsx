/*
 * Lays out the popup for choosing skills: the row of slots, two tabs for active and passive
 * skills, and the list to choose from, all bound to TalentEquipView.
 */
import { ViewType } from "#framework";
import { colors, List, PopIn, Text, TopTabs, Window } from "#kit";
import { SkillSlotRow } from "#kit/hero";
import { fields } from "#prefab";
import { TalentEquipView } from "#screens/talent/loadout/TalentEquipView";

const view = fields(TalentEquipView);

/**
 * A skill cell is 200 by 210, so the list's 600 by 420 fits three columns and two rows when cells
 * touch.
 */
export default (
  <node fill>
    <TalentEquipView type={ViewType.POPUP} />
    <PopIn />
    <Window width={680} height={840} title="技能" titleWidth={360} close={view.close} />
    <SkillSlotRow bind={view.slots} y={280} width={612} />
    <TopTabs
      bind={view.tab}
      change={view.onTabChanged}
      y={152}
      width={596}
      tabs={[
        { name: "toggle1", text: "主动" },
        { name: "toggle2", text: "被动" },
      ]}
    />
    <List
      name="scrollView"
      cell="ui:Talent/prefab/skillItem"
      bind={view.scrollView}
      y={-116}
      width={600}
      height={420}
    />
    <Text name="hint" y={-360} size={22} color={colors.boneDim}>
      提示：1点击技能图标上阵下阵 2.长按查看技能详情
    </Text>
  </node>
);
