/*
 * Lays out the rune screen as a row of three tabs above an empty content node. A tab change goes
 * to `onTabChanged` of RuneUIView, which also holds `contentRoot`.
 */
import { RedDotType } from "#framework";
import { Segments } from "#kit";
import { fields } from "#prefab";
import { RuneUIView } from "#screens/rune/host/RuneUIView";

const view = fields(RuneUIView);

/**
 * The content starts 80 below the top edge to leave room for the tabs, which begin at 10.
 */
export default (
  <node fill>
    <RuneUIView />
    <node bind={view.contentRoot} left={0} right={0} top={80} bottom={0} />
    <Segments
      name="ToggleContainer"
      bind={view.tab}
      change={view.onTabChanged}
      top={10}
      width={696}
      tabs={[
        { name: "toggleRune", text: "符文", badge: [RedDotType.Rune_1] },
        { name: "toggleCompose", text: "锻造" },
        { name: "toggleStrengthen", text: "强化", badge: [RedDotType.Rune_3] },
      ]}
    />
  </node>
);
