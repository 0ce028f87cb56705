/*
 * Builds the popup for the gems of one piece of equipment: the piece and its level, its sockets,
 * the set effects, and the bag of gems to choose from. The effects come from an inactive pattern
 * row inside a scroll, the gems from the shared gem prefab. Two buttons at the foot remove or
 * inlay gems in one go.
 */
import { ViewType } from "#framework";
import { colors, KitSprite, List, MainButton, PopIn, Scroll, SideButton, Text, Window } from "#kit";
import { NoGems, Sockets } from "#kit/gem";
import { fields } from "#prefab";
import { BareIcon } from "#screens/gem/inlay/BareIcon";
import { GemInlayView } from "#screens/gem/inlay/part/GemInlayView";

const view = fields(GemInlayView);

/**
 * Width of both wells. Effect rows are 40 narrower, 584, so their texts at -292 and 292 start and
 * end exactly at the row's edges.
 */
const WIDTH = 624;
/**
 * Room for five effects of 40 without a gap. The well around them is 28 higher and ends at y -4,
 * 10 above the bag's well.
 */
const EFFECTS = { y: 110, height: 5 * 40 };
/**
 * Height as seen on screen. The list is scaled, so it is given 372 / 0.92, about 404, to fill
 * these 372; its width of 660 shrinks to about 607 and fits the well.
 */
const BAG = { y: -208, height: 372 };
/** Five cells of 132 in a row. */
const BAG_SCALE = 0.92;

/**
 * The two state labels of an effect row stand in the same spot and both start active, so one has
 * to be hidden when a row is filled.
 */
export default (
  <node fill>
    <GemInlayView type={ViewType.POPUP} />
    <PopIn />
    <Window width={690} height={1100} title="宝石镶嵌" close={view.close} />
    <KitSprite of="slot" name="equipFrame" x={-224} y={438} width={104} height={104} />
    <node name="equipInfo" x={-224} y={438}>
      <BareIcon bind={view.equipInfo} />
    </node>
    <Text bind={view.currLv} x={-152} y={438} align="left" font="title" size={36} color={colors.brassLight} />
    <Sockets bind={view.posInfo} y={308} gap={14} />
    <KitSprite of="well" name="effectWell" y={EFFECTS.y} width={WIDTH} height={EFFECTS.height + 28} />
    <Scroll bind={view.effectList} {...EFFECTS} width={WIDTH - 40} gap={0}>
      <node name="item" width={WIDTH - 40} height={40} active={false}>
        <Text name="value" x={-292} width={490} height={34} align="left" bold />
        <Text name="lock" x={292} align="right" size={22} color={colors.mist}>
          未激活
        </Text>
        <Text name="isAct" x={292} align="right" size={22} bold color={colors.brassLight}>
          已激活
        </Text>
      </node>
    </Scroll>
    <KitSprite of="well" name="bagWell" y={BAG.y} width={WIDTH} height={BAG.height + 16}>
      <NoGems bind={view.emptyTip} />
    </KitSprite>
    <List
      cell="common:prefab/gemItem"
      bind={view.bagList}
      y={BAG.y}
      width={660}
      height={BAG.height / BAG_SCALE}
      scale={BAG_SCALE}
    />
    <SideButton name="oneKeyUnEquipBtn" click={view.onClickOneKeyUnequip} x={-148} y={-468} width={268}>
      一键卸载
    </SideButton>
    <MainButton name="oneKeyCompositeBtn" click={view.onClickOneKeyEquip} x={148} y={-468} width={268}>
      一键镶嵌
    </MainButton>
  </node>
);
