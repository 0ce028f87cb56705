/*
 * Hosts the gem pages under two tabs, merging and inlay. The content node is empty here and starts
 * 92 below the top to leave room for the tabs.
 */
import { RedDotType } from "#framework";
import { PageBackdrop, TopTabs } from "#kit";
import { fields } from "#prefab";
import { GemUIView } from "#screens/gem/host/GemUIView";

const view = fields(GemUIView);

/**
 * The merge tab lists two red dot types, the same ones that the two buttons on the merge page
 * carry.
 */
export default (
  <node fill>
    <GemUIView />
    <PageBackdrop />
    <node bind={view.contentRoot} fill top={92} />
    <TopTabs
      bind={view.tab}
      change={view.onTabChanged}
      top={0}
      tabs={[
        { name: "toggle1", text: "合成", badge: [RedDotType.Gem_Composite, RedDotType.Gem_Composite_OneKey] },
        { name: "toggle2", text: "镶嵌", badge: [RedDotType.Gem_Inlay] },
      ]}
    />
  </node>
);
