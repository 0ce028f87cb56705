/*
 * Lays out the popup for changing the hero's look: the hero on a stage, texts on the chosen piece,
 * tabs, and a grid of pieces or suits. SkinView holds the stage, texts and both lists, and hears
 * of a new tab through `onTabChanged`. The buttons at the foot call its methods for the
 * attributes, for clearing and for saving.
 */
import { RedDotType, ViewType } from "#framework";
import { colors, EmptyHint, KitSprite, List, MainButton, PopIn, SideButton, Text, TopTabs, Window } from "#kit";
import { FramedHeroStage } from "#kit/hero";
import { fields } from "#prefab";
import { SkinView } from "#screens/hero/skin/SkinView";

const view = fields(SkinView);

/**
 * Shared by both lists, which lie in the same place with the suits hidden at first. A cell is 120
 * by 118, so 600 by 354 has room for five columns and three rows when cells touch.
 */
const GRID = { cell: "ui:Skin/skinItem", y: -277, width: 600, height: 354 };

/**
 * Badge numbers do not follow the toggles: the fourth tab uses `Skin_pos5` and the fifth
 * `Skin_pos6`, while the sixth has no badge. The select hint overlaps the attribute line, so they
 * are not meant to be read at the same time.
 */
export default (
  <node fill>
    <SkinView type={ViewType.POPUP} />
    <PopIn />
    <Window width={680} height={1180} y={-14} title="幻化" titleWidth={360} close={view.close} />
    <FramedHeroStage role={view.role} y={316} />
    <Text
      bind={view.nameLabel}
      x={-300}
      y={96}
      width={280}
      height={42}
      align="left"
      size={32}
      bold
      color={colors.brassLight}
    />
    <Text bind={view.unlockTip} x={300} y={94} width={320} height={34} align="right" color={colors.boneDim} />
    <Text bind={view.attrLabel} x={-300} y={42} width={600} height={56} align="left" size={22} color={colors.good} />
    <EmptyHint bind={view.selectTip} y={66}>
      点击下方外观进行试穿
    </EmptyHint>
    <TopTabs
      name="tapNode"
      bind={view.tapNode}
      change={view.onTabChanged}
      y={-42}
      width={608}
      tabs={[
        { name: "toggle1", text: "武器", badge: [RedDotType.Skin_pos1] },
        { name: "toggle2", text: "头盔", badge: [RedDotType.Skin_pos2] },
        { name: "toggle3", text: "衣服", badge: [RedDotType.Skin_pos3] },
        { name: "toggle4", text: "裤子", badge: [RedDotType.Skin_pos5] },
        { name: "toggle5", text: "鞋子", badge: [RedDotType.Skin_pos6] },
        { name: "toggle6", text: "套装" },
      ]}
    />
    <KitSprite of="well" name="well" y={GRID.y} width={620} height={GRID.height + 12} />
    <List name="skinList" bind={view.skinList} {...GRID} />
    <List name="suitList" bind={view.suitList} {...GRID} active={false} />
    <SideButton name="btnAttr" click={view.onClickAttr} x={-224} y={-522} width={172}>
      总属性
    </SideButton>
    <SideButton name="btnClear" click={view.onClickClear} x={-22} y={-522} width={216}>
      清除 幻化
    </SideButton>
    <MainButton bind={view.btnSave} click={view.onClickSave} x={202} y={-522} width={216}>
      保存幻化
    </MainButton>
  </node>
);
