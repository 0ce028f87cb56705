/*
 * The forge page: two places for fragments with an anvil between them, a preview of the resulting
 * attributes, and the list of fragments to choose from. RuneComposeView handles the taps on the
 * places and on the forge button, and fills the icons, the preview columns and the list through
 * bound fields. The blocks are stacked by their height constants, so the list starts at 196 + 272
 * + 8 = 476.
 */
import { type GameNode, StackLayout } from "#engine";
import { AttributeRow, colors, EmptyHint, Heading, KitSprite, MainButton, Picture, Press, Text } from "#kit";
import { type Bind, fields } from "#prefab";
import { RuneComposeView } from "#screens/rune/forge/RuneComposeView";
import { RuneList } from "../../kit/runes";

const view = fields(RuneComposeView);

const HEARTH = 196;
const PREVIEW = 272;
/**
 * Two columns centered at -170 and 170 reach from -328 to -12 and from 12 to 328, inside the plate
 * of 704.
 */
const COLUMN = 316;
/**
 * In the same order as view.placeIcons, since one index picks both the click handler and the icon.
 */
const PLACES = [view.onClickCost1, view.onClickCost2];

/**
 * The name and x go on to the outer node through the rest props, while bind is taken out for the
 * inner node that holds the rows. That node has anchorY 1 and no height of its own, so it grows
 * downward from y -20 as rows are added, and the heading stays put.
 */
function Section({ title, bind, ...node }: { title: string; name: string; x: number; bind: Bind<GameNode> }) {
  return (
    <node y={100} {...node}>
      <Heading x={-COLUMN / 2} width={COLUMN}>
        {title}
      </Heading>
      <node name="attrNode" bind={bind} y={-20} width={COLUMN} height={0} anchorY={1}>
        <StackLayout resize />
        <AttributeRow width={COLUMN} height={32} />
      </node>
    </node>
  );
}

/**
 * The places stand at x -254 and -254 + 244 = -10, which puts the anvil at -132 exactly halfway.
 * Their icon nodes start inactive, leaving the plus sign visible in an empty place. The special
 * attribute shows fixed question marks with no bind, so the preview never reveals it. The preview
 * tip has its own bind and shares the plate with both columns.
 */
export default (
  <node fill>
    <RuneComposeView />
    <Picture name="hearth" of="texture/hearth" top={0} width={720} height={HEARTH}>
      {PLACES.map((click, at) => (
        <KitSprite of="slot" name={`cost${at + 1}`} x={-254 + 244 * at} y={16} width={112} height={112}>
          <Press click={click} />
          <Picture name="add" of="texture/add" />
          <node name="icon" bind={view.placeIcons[at]} active={false} />
        </KitSprite>
      ))}
      <Picture name="anvil" of="common:icon/sign/anvil" x={-132} y={18} width={96} height={96} />
      <Text name="tip" y={-68} size={22} color={colors.boneDim} on="scenery">
        同系（赤、苍、翠）的两枚碎片可锻造，品质随较低的一枚
      </Text>
      <MainButton name="btnCompose" click={view.onClickCompose} x={214} y={16} width={232} height={96}>
        锻造
      </MainButton>
    </Picture>
    <KitSprite of="plate" name="preview" top={HEARTH} width={704} height={PREVIEW}>
      <Section name="baseAttrNode" title="基础词条" x={-170} bind={view.baseAttrNode} />
      <Section name="randAttrNode" title="稀有词条" x={170} bind={view.randAttrNode} />
      <EmptyHint bind={view.previewTip} y={18}>
        放入碎片后显示词条
      </EmptyHint>
      <node name="exAttrNode" x={-170} y={-66}>
        <Heading x={-COLUMN / 2} width={COLUMN}>
          特殊词条
        </Heading>
        <Text x={-COLUMN / 2} y={-34} align="left" color={colors.emberLight}>
          ？？？
        </Text>
      </node>
    </KitSprite>
    <RuneList top={HEARTH + PREVIEW + 8} bind={view.bagList} bindEmpty={view.emptyTip}>
      暂无可锻造的符文碎片
    </RuneList>
  </node>
);
