import { RedDotType } from "#framework";
import { colors, Picture, TopTabs } from "#kit";
import { fields } from "#prefab";
import { RoleUIView } from "#screens/hero/role/RoleUIView";

const view = fields(RoleUIView);

/** The backdrop reaches behind the header and the tab bar of the main screen, wherever a notch has pushed them. */
const OVERHANG = 400;

export default (
  <node fill>
    <RoleUIView />
    <Picture name="bg" of="resources:kit/plain" color={colors.night9} fill top={-OVERHANG} bottom={-OVERHANG} />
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
