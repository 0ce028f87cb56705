/*
 * Lays out the talent page: a scrolling tree between a header with the points and a footer with
 * the skill slots. The tree's content node is empty here, and TalentView gets the `talentItem`
 * prefab for its nodes. The background stands outside the scroll node, and the plates come last,
 * to cover the ends of the tree.
 */
import { Mask, ScrollView } from "#engine";
import { AdvertButton, Counter, KitSprite, Picture, Text } from "#kit";
import { SkillSlotRow } from "#kit/hero";
import { asset, fields } from "#prefab";
import { TalentView } from "#screens/talent/tree/TalentView";

const view = fields(TalentView);
/**
 * Fields of the engine's own component, needed to tell the ScrollView which node is its content.
 */
const scroll = fields(ScrollView);

/** The talents stand between y -1578 and 1262; the rest is room for their names and the bars. */
const TREE = { top: 1380, bottom: -1720 };
/**
 * The scroll area starts 8 less than this from the top, so the tree slides under the plate without
 * a gap.
 */
const HEADER = 88;
/**
 * The footer plate is 16 higher than this and hangs 16 below the screen, so its upper edge still
 * lies at 160.
 */
const FOOTER = 160;

/**
 * The content is 3100 high with its anchor at 1720 / 3100, about 0.555. That puts y 0 of the tree
 * on the anchor, so talents can keep their own positions, negative ones included.
 */
export default (
  <node fill>
    <TalentView nodePrefab={asset("talentItem", "prefab")} />
    <Picture name="bg" of="ui:Talent/texture/tree" width={720} height={1680} bottom={-140} />
    <node name="ScrollView" fill top={HEADER - 8} bottom={FOOTER - 8}>
      <ScrollView bind={view.tree} />
      <node name="view" fill>
        <Mask />
        <node
          bind={scroll.content}
          width={720}
          height={TREE.top - TREE.bottom}
          anchorY={-TREE.bottom / (TREE.top - TREE.bottom)}
        />
      </node>
    </node>
    <KitSprite of="plate" name="header" top={0} width={708} height={HEADER}>
      <Text x={-328} align="left" size={26} bold>
        天赋：
      </Text>
      <Counter
        name="points"
        icon="common:icon/res/res_5"
        bind={view.point}
        add={{ name: "btnAdd", click: view.onClickAddPoint }}
        x={-136}
        width={184}
      />
      <node bind={view.resetNode} x={186} active={false}>
        <AdvertButton look="side" name="btnReset" click={view.onClickReset} width={324} height={78}>
          重置属性天赋点
        </AdvertButton>
      </node>
    </KitSprite>
    <KitSprite of="plate" name="footer" bottom={-16} width={708} height={FOOTER + 16}>
      <SkillSlotRow bind={view.slots} y={12} width={664} />
    </KitSprite>
  </node>
);
