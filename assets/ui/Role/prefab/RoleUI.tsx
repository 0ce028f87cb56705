/*
 * The frame of the hero pages: a backdrop, three tabs, and an empty contentRoot that starts 92
 * below the top to leave room for them. The first tab gathers two red dots, since the skin button
 * is found on the bag page.
 */
import { RedDotType } from "#framework";
import { PageBackdrop, TopTabs } from "#kit";
import { fields } from "#prefab";
import { RoleUIView } from "#screens/hero/role/RoleUIView";

const view = fields(RoleUIView);

export default (
  <node fill>
    <RoleUIView />
    <PageBackdrop />
    <node bind={view.contentRoot} fill top={92} />
    <TopTabs
      name="ToggleContainer"
      bind={view.tab}
      change={view.onTabChanged}
      top={0}
      tabs={[
        { name: "toggleEquip", text: "装备", badge: [RedDotType.Bag, RedDotType.Skin] },
        { name: "toggleItem", text: "圣物", badge: [RedDotType.Relics] },
        { name: "toggleRune", text: "符文", badge: [RedDotType.Rune] },
      ]}
    />
  </node>
);
