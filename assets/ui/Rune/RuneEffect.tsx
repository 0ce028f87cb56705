/*
 * The popup of bloodline bonuses: three blocks one above the other, each with its total level and
 * a list of bonds. RuneEffectView writes the levels and fills the bond lists, finding both by the
 * index of the block.
 */
import { StackLayout } from "#engine";
import { ViewType } from "#framework";
import { colors, KitSprite, Picture, PopIn, Text, Window } from "#kit";
import { fields } from "#prefab";
import { RuneEffectView } from "#screens/rune/bonds/RuneEffectView";

const view = fields(RuneEffectView);

/**
 * Two texts lines and a mark have to fit in each bond, so change these sizes together with ROW:
 * below the head, a block has 200 left, enough for four rows of 48.
 */
const BLOCK = { width: 640, height: 272, gap: 10 };
const ROW = { width: 600, height: 48 };
/**
 * The order has to agree with view.levels, view.bondLists and the pictures bloodline_1 to
 * bloodline_3.
 */
const BLOODLINES = ["狼之血脉", "鹰之血脉", "龙之血脉"];

/**
 * Blocks are 272 + 10 = 282 apart and shifted down by 16 to clear the window's title: index 0, 1
 * and 2 give y 266, -16 and -298. The bond list is pinned by its top at y 64 and grows downward.
 * In its inactive row template, "lit" lies exactly over "box", so showing it ticks the bond, and a
 * line height of 24 lets the text take two lines within 48.
 */
function Bloodline({ title, at }: { title: string; at: number }) {
  const { width, height, gap } = BLOCK;
  return (
    <KitSprite of="well" name={`Node${at + 1}`} y={(1 - at) * (height + gap) - 16} width={width} height={height}>
      <KitSprite of="plate" name="head" y={102} width={width} height={68} />
      <Picture name="icon" of={`texture/bloodline_${at + 1}`} x={-276} y={104} />
      <Text name="title" x={-236} y={103} align="left" font="title" size={30} color={colors.brassLight}>
        {title}
      </Text>
      <Text x={212} y={102} align="right" color={colors.boneDim}>
        总等级
      </Text>
      <Text name="lv" bind={view.levels[at]} x={260} y={102} width={80} height={44} font="count" size={36} />
      <node name="Node" bind={view.bondLists[at]} y={64} width={ROW.width} height={0} anchorY={1}>
        <StackLayout resize />
        <node name="item" {...ROW} active={false}>
          <Text x={-266} width={572} height={ROW.height} lineHeight={24} align="left" size={22} />
          <Picture name="box" of="texture/box" x={-288} scale={0.6} />
          <Picture name="lit" of="texture/tick" x={-288} scale={0.6} />
        </node>
      </node>
    </KitSprite>
  );
}

export default (
  <node fill>
    <RuneEffectView type={ViewType.POPUP} maskClickable />
    <PopIn />
    <Window width={696} height={940} title="血脉加成" close={view.close} />
    {BLOODLINES.map((title, at) => (
      <Bloodline title={title} at={at} />
    ))}
  </node>
);
