/*
 * Builds the equipment popup: two pages of the same layout side by side, the first for the worn
 * piece and the second for the other one. EquipDesView sits on the root and receives the button
 * clicks, while an EquipPage inside each page fills that page's icon, name, score and attributes.
 * Both pages start inactive, so nothing but the faded mask shows until the code turns one on.
 */
import { StackLayout, TouchBlocker } from "#engine";
import { ViewType } from "#framework";
import { AttributeRow, Caption, colors, FadeIn, Heading, KitSprite, MainButton, Scroll, SideButton, Text } from "#kit";
import { type Bind, fields, type Method, type NodeAttributes } from "#prefab";
import { EquipDesView } from "#screens/hero/equipDes/EquipDesView";
import { EquipPage } from "#screens/hero/equipDes/EquipPage";

const view = fields(EquipDesView);
/**
 * One set of handles serves both pages, because each Page mounts its own EquipPage for them to
 * refer to.
 */
const page = fields(EquipPage);

const WIDTH = 352;
/**
 * Leaves a margin of (352 - 296) / 2 = 28 on either side of the content.
 */
const INNER = 296;

/**
 * The rest props come after the default size, so a caller can give a name or a bind and also
 * override width or height. The heading starts at x -148, the left edge of the content.
 */
function Section({ title, ...node }: NodeAttributes & { title: string }) {
  return (
    <node width={INNER} height={46} {...node}>
      <Heading x={-INNER / 2} y={-2} width={INNER}>
        {title}
      </Heading>
    </node>
  );
}

/** Code fits the height of `middle`, and the panel with it, to the attributes. */
function Page({ name, bind, click, isWorn }: { name: string; bind: Bind<EquipPage>; click: Method; isWorn?: boolean }) {
  // Leaving out isWorn counts as not worn: the page gets the prominent button with its ember
  // caption, and the "worn" ribbon is off. The ribbon compares with === true so that active
  // receives a real false and not undefined.
  const PageButton = isWorn ? SideButton : MainButton;
  // The panel spans y -300 to 340 at first, so the ribbon at 200 + 136 = 336 and the button at
  // -296 straddle its upper and lower edges. Its TouchBlocker keeps taps on the panel from
  // reaching the clickable mask. The attribute list grows with its rows, whereas the affix list
  // below it scrolls within 152.
  return (
    <node name={name} width={WIDTH} height={700} active={false}>
      <EquipPage bind={bind} />
      <KitSprite of="panel" name="panel" y={20} width={WIDTH} height={640}>
        <TouchBlocker />
      </KitSprite>
      <node name="top" y={200}>
        <KitSprite of="worn" name="isEquip" y={136} width={112} height={36} active={isWorn === true}>
          <Text bold on="gold">
            已装备
          </Text>
        </KitSprite>
        <node name="item" y={44}>
          <node bind={page.icon} width={118} height={118} />
        </node>
        <Text name="name" bind={page.equipName} y={-44} width={INNER} height={42} size={32} bold on="scenery" />
        <KitSprite of="well" name="score" y={-96} width={INNER} height={52}>
          <Text x={-132} align="left" color={colors.boneDim}>
            评分
          </Text>
          <Text bind={page.power} x={10} width={160} height={40} font="count" size={32} color={colors.brassLight} />
          <KitSprite of="up" bind={page.up} x={118} />
          <KitSprite of="down" bind={page.down} x={118} />
        </KitSprite>
      </node>
      <node bind={page.middle} y={-78} width={INNER} height={300}>
        <StackLayout />
        <Section name="baseHeading" title="基础属性" />
        <node bind={page.attrContent} width={INNER} height={0}>
          <StackLayout resize />
          <AttributeRow width={INNER} />
        </node>
        <Section bind={page.affixHeading} title="随机词条" />
        <Scroll bind={page.affixList} width={INNER} height={152} gap={0}>
          <AttributeRow width={INNER} />
        </Scroll>
      </node>
      <node name="buttom" y={-296}>
        <PageButton bind={page.btn} click={click} width={220}>
          <Caption bind={page.btnLabel} on={isWorn ? "steel" : "ember"}>
            装备
          </Caption>
        </PageButton>
      </node>
    </node>
  );
}

/**
 * The row layout has "resize", so the width of this node follows its pages and the given WIDTH is
 * just a start.
 */
export default (
  <node fill>
    <EquipDesView type={ViewType.POPUP} maskClickable />
    <FadeIn />
    <node name="Node" y={-40} width={WIDTH} height={700}>
      <StackLayout direction="row" resize />
      <Page name="page1" bind={view.page1} click={view.onClickBtn1} isWorn />
      <Page name="page2" bind={view.page2} click={view.onClickBtn2} />
    </node>
  </node>
);
