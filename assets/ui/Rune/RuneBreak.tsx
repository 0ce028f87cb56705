/*
 * The page for decomposing runes: a head with the amount of essence owned, eight filter toggles,
 * the list of runes, and a foot that shows the yield with cancel and confirm buttons. A toggle
 * reports to view.onToggle, and RuneBreakView updates the list and the reward label through its
 * bound fields. A full-size background with a TouchBlocker keeps touches away from whatever lies
 * behind.
 */
import { Toggle, TouchBlocker } from "#engine";
import {
  Counter,
  colors,
  FadeIn,
  Heading,
  KitSprite,
  MainButton,
  Picture,
  qualityColors,
  SideButton,
  Text,
} from "#kit";
import { fields } from "#prefab";
import { RuneBreakView } from "#screens/rune/decompose/RuneBreakView";
import { RuneList } from "../../kit/runes";

const view = fields(RuneBreakView);
/**
 * Used in each Choice for the check mark of the Toggle mounted on that same node.
 */
const toggle = fields(Toggle);

/**
 * The same picture stands beside the amount owned and the amount to be gained, so the two can't
 * drift apart.
 */
const ESSENCE = "common:icon/item/item_110009";
const HEAD = 64;
/**
 * Four columns of 174 fill the page width of 696.
 */
const CHOICE = { width: 174, height: 72, columns: 4 };
const FOOT = 196;
/**
 * The position carries meaning: index + 1 gives the node's name and the index into qualityColors.
 * Inserting or reordering an entry shifts both for those after it.
 */
const CHOICES = ["白色碎片", "绿色碎片", "蓝色碎片", "紫色碎片", "橙色碎片", "红色碎片", "彩色碎片", "完整符文"];

function Choice({ text, at }: { text: string; at: number }) {
  const { width, height, columns } = CHOICE;
  // Centers the columns on 0. For at = 5 the column is 1, so x = (1 - 1.5) * 174 = -87.
  const x = ((at % columns) - (columns - 1) / 2) * width;
  // Rows 0 and 1 lie at y 36 and -36, half a row above and below the center. A ninth choice would
  // land at y -108, outside the node, whose height is fixed at two rows.
  const y = (0.5 - Math.floor(at / columns)) * height;
  return (
    <node name={`toggle${at + 1}`} x={x} y={y} width={width} height={height}>
      <Toggle handlers={view.onToggle} />
      <KitSprite of="plate" name="plate" width={width - 6} height={height - 8} />
      <Picture name="box" of="texture/box" x={-54} />
      <Picture name="Checkmark" bind={toggle.mark} of="texture/tick" x={-54} />
      <Text x={-26} align="left" bold color={qualityColors[at + 1]}>
        {text}
      </Text>
    </node>
  );
}

/**
 * The list is held between head and foot: its top is 64 + 2 * 72 + 6 = 214 and its bottom is FOOT,
 * so it takes up the height that remains. Changing HEAD, CHOICE or FOOT moves it along.
 */
export default (
  <node fill>
    <RuneBreakView />
    <FadeIn />
    <Picture name="bg" of="resources:kit/plain" color={colors.night9} fill>
      <TouchBlocker />
    </Picture>
    <node name="head" top={0} width={696} height={HEAD}>
      <Heading name="title" x={-340} width={440}>
        分解符文
      </Heading>
      <Counter name="have" icon={ESSENCE} bind={view.haveValue} x={248} width={196} />
    </node>
    <node bind={view.toggleNode} top={HEAD} width={696} height={2 * CHOICE.height}>
      {CHOICES.map((text, at) => (
        <Choice text={text} at={at} />
      ))}
    </node>
    <RuneList top={HEAD + 2 * CHOICE.height + 6} bottom={FOOT} bind={view.bagList} bindEmpty={view.emptyTip}>
      暂无可分解的符文
    </RuneList>
    <node name="foot" bottom={0} width={696} height={FOOT}>
      <Text x={-20} y={62} align="right" size={26} color={colors.boneDim}>
        分解可得：
      </Text>
      <Picture name="icon" of={ESSENCE} x={4} y={62} width={52} height={52} />
      <Text bind={view.rewardValue} x={36} y={62} align="left" font="count" size={34} color={colors.brassLight} />
      <SideButton name="btnChenal" click={view.close} x={-150} y={-18} width={260}>
        取消
      </SideButton>
      <MainButton name="btnSure" click={view.onClickSure} x={150} y={-18} width={260}>
        确认分解
      </MainButton>
    </node>
  </node>
);
