/*
 * The popup that describes one rune: icon and name, the two runes it was made from, and a scroll
 * view with base, rare and special attributes. RuneDesView switches on the sections that apply and
 * fills their rows from the templates given as children. One of three buttons at the bottom then
 * offers what can be done with the rune.
 */
import { AttributeItem } from "#data";
import { type GameNode, StackLayout } from "#engine";
import { ViewType } from "#framework";
import { AttributeRow, colors, Heading, MainButton, PopIn, Scroll, Text, Window } from "#kit";
import { type Bind, type Children, fields } from "#prefab";
import { RuneDesView } from "#screens/rune/detail/RuneDesView";

const view = fields(RuneDesView);
/**
 * Handles for the AttributeItem in the special row below; the other two sections use the
 * ready-made AttributeRow.
 */
const item = fields(AttributeItem);

const WIDTH = 520;
/**
 * The three buttons share one spot and start inactive. The code has to show at most one at a time,
 * or they would cover each other.
 */
const BUTTON = { y: -408, width: 280, active: false };

interface SectionProps {
  title: string;
  bind: Bind<GameNode>;
  bindRows: Bind<GameNode>;
  /** The template of its rows. */
  children: Children;
}

/**
 * Two nested layouts with "resize" work out the height: the inner one grows with its rows, the
 * outer one adds the heading of 44. Both start at 0, and the section is inactive until the view
 * turns it on. It needs two binds for this reason, one to show the whole section and one to
 * receive rows.
 */
function Section({ title, bind, bindRows, children }: SectionProps) {
  return (
    <node bind={bind} width={WIDTH} height={0} active={false}>
      <StackLayout resize />
      <node name="title" width={WIDTH} height={44}>
        <Heading x={-WIDTH / 2} width={WIDTH}>
          {title}
        </Heading>
      </node>
      <node bind={bindRows} width={WIDTH} height={0}>
        <StackLayout resize />
        {children}
      </node>
    </node>
  );
}

/**
 * A special attribute is a sentence, not a pair of name and number. Its text goes into attrName,
 * pinned at the top with room for two lines of 32 in a row of 68, while attrValue is bound to a
 * Text that starts inactive. The equip and place buttons differ in caption but call the same
 * onClickWear.
 */
export default (
  <node fill>
    <RuneDesView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={600} height={970} close={view.close} />
    <node bind={view.icon} x={-198} y={384} scale={1.1} />
    <Text bind={view.runeName} x={-114} y={412} align="left" font="title" size={36} color={colors.brassLight} />
    <node bind={view.cost1} x={-78} y={348} scale={0.64} />
    <node bind={view.cost2} x={2} y={348} scale={0.64} />
    <Scroll bind={view.scroll} y={-20} width={WIDTH} height={640} gap={10}>
      <Section title="普通属性" bind={view.baseNode} bindRows={view.baseAttrNode}>
        <AttributeRow width={WIDTH} />
      </Section>
      <Section title="稀有属性" bind={view.randNode} bindRows={view.randAttrNode}>
        <AttributeRow width={WIDTH} />
      </Section>
      <Section title="特殊词条" bind={view.exNode} bindRows={view.exAttrNode}>
        <node name="item" width={WIDTH} height={68} active={false}>
          <AttributeItem />
          <Text bind={item.attrName} x={-WIDTH / 2} y={32} anchorY={1} width={WIDTH} lineHeight={32} align="left" />
          <Text bind={item.attrValue} active={false} />
        </node>
      </Section>
    </Scroll>
    <MainButton bind={view.btnEquip} click={view.onClickWear} {...BUTTON}>
      装备
    </MainButton>
    <MainButton bind={view.btnPush} click={view.onClickWear} {...BUTTON}>
      放置
    </MainButton>
    <MainButton bind={view.btnUnEquip} click={view.onClickTakeOff} {...BUTTON}>
      卸下
    </MainButton>
  </node>
);
