/*
 * Lays out the popup that levels up wings: tabs with red dots, the hero on a stage, counters for
 * the materials, the current level beside the next, and the cost above the upgrade button.
 * WING_ITEM_IDS drives both the counters and the icons within the cost text, so the two cover the
 * same items. The view fills in whatever is bound here.
 */
import { type GameNode, type Label, RichText, StackLayout } from "#engine";
import { RedDotType, ViewType } from "#framework";
import {
  AttributeRow,
  Caption,
  Counter,
  colors,
  Entry,
  KitSprite,
  MainButton,
  Picture,
  PopIn,
  Text,
  TopTabs,
  Window,
} from "#kit";
import { FramedHeroStage } from "#kit/hero";
import { type Bind, fields, picture } from "#prefab";
import { WING_ITEM_IDS } from "#screens/hero/wing/WingModel";
import { WingView } from "#screens/hero/wing/WingView";

const view = fields(WingView);

/**
 * Item 7 gives "common:icon/item/item_7". Counters and cost text both use it, so an item looks the
 * same in both.
 */
const iconOf = (itemId: number) => `common:icon/item/item_${itemId}`;

interface LevelProps {
  x: number;
  level: Bind<Label>;
  /**
   * Receives the container of the attribute rows, not a single row.
   */
  attributes: Bind<GameNode>;
  /**
   * Left out for the current level, which then gets the plainer look.
   */
  isNext?: boolean;
}

/**
 * One panel for both levels, so that their rows line up for comparison. The flag changes just the
 * backing, the node's name and the two text colours.
 */
function Level({ x, level, attributes, isNext }: LevelProps) {
  return (
    <KitSprite
      of={isNext ? "plate" : "well"}
      name={isNext ? "next" : "current"}
      x={x}
      y={-208}
      width={292}
      height={170}
    >
      <Text bind={level} y={48} font="title" size={32} color={isNext ? colors.brassLight : colors.bone} />
      <node bind={attributes} y={14} width={256} height={80} anchorY={1}>
        <StackLayout />
        <AttributeRow width={256} height={42} valueColor={isNext ? colors.good : colors.bone} />
      </node>
    </KitSprite>
  );
}

/**
 * Counters stand 210 apart: indexes 0, 1 and 2 give x = -202, 8 and 218. A fourth would land on
 * 428, outside the window's half width of 340. Each takes the entry of view.nums at its own index,
 * so that order must match WING_ITEM_IDS. The cost text finds its images by item id instead.
 */
export default (
  <node fill>
    <WingView type={ViewType.POPUP} />
    <PopIn />
    <Window width={680} height={1020} title="翅膀" titleWidth={360} close={view.close} />
    <TopTabs
      bind={view.tab}
      change={view.onTabChanged}
      y={396}
      width={596}
      tabs={[
        { name: "toggle1", text: "天使翅膀", badge: [RedDotType.Wing_1] },
        { name: "toggle2", text: "恶魔翅膀", badge: [RedDotType.Wing_2] },
      ]}
    />
    <FramedHeroStage role={view.role} y={150}>
      <KitSprite of="medal" name="medal" x={232} y={112} width={124} height={124}>
        <Picture name="wingIcon" bindSprite={view.wingIcon} width={92} height={92} />
      </KitSprite>
      <Entry name="btnSkin" icon="common:icon/sign/skin" click={view.onClickSkin} x={232} y={-102}>
        幻化
      </Entry>
    </FramedHeroStage>
    {WING_ITEM_IDS.map((itemId, at) => (
      <Counter
        name={`material${at + 1}`}
        icon={iconOf(itemId)}
        bind={view.nums[at]}
        x={(at - 1) * 210 + 8}
        y={-82}
        width={180}
      />
    ))}
    <Level x={-164} level={view.currLv} attributes={view.currAttrInfoContent} />
    <Picture name="arrow" of="ui:Role/texture/chevron" y={-208} />
    <Level x={164} level={view.nextLv} attributes={view.nextAttrInfoContent} isNext />
    <node name="costRichTxt" y={-330}>
      <RichText
        bind={view.costRichTxt}
        font="count"
        fontSize={30}
        lineHeight={44}
        images={Object.fromEntries(WING_ITEM_IDS.map((itemId) => [itemId, picture(iconOf(itemId))]))}
      />
    </node>
    <MainButton name="btnUp" click={view.onClickUp} vibrates y={-420} width={300} height={104}>
      <Caption bind={view.upLabel} on="scenery" size={40}>
        升级
      </Caption>
    </MainButton>
  </node>
);
